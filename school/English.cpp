/*
 * Builds the multiple-choice questions in English for six levels and hands them out by level. They
 * come from two sources: a table of finished questions, and rules that put one word after another
 * into the same sentence. MakeAll turns both into EnglishQuestion values, files them by level and
 * mixes each level. For a rule, Add takes the wrong answers from patterns of typical mistakes
 * through Slip, or else from the answers to other words of the same rule. All this happens once,
 * at the first call of EnglishQuestions, and later calls read the same lists.
 */
#include "school/English.h"

#include <algorithm>
#include <array>
#include <random>

namespace School {

namespace {

// A finished question. Plain character pointers let the whole table be constexpr, and MakeAll
// copies the texts into strings. Each entry needs all three wrong answers: a shorter one would
// leave a null pointer, from which no string can be made.
struct Single {
    int level;
    const char *text, *right, *wrong[3];
};
// Entries may stand in any order, since MakeAll files them by level and mixes each level
// afterwards.
constexpr Single singles[] = {
    {1, "Which word is a colour?", "blue", {"jump", "cat", "seven"}},
    {1, "Which word names an animal?", "rabbit", {"run", "green", "happy"}},
    {1, "The dog ___ in the mud.", "plays", {"play", "playing", "player"}},
    {1, "What goes at the end of this question? Where is my hat", "?", {".", "!", ","}},
    {1, "One mouse, two ...", "mice", {"mouses", "mices", "mouse"}},
    {1, "Which word needs a capital letter?", "london", {"table", "apple", "river"}},
    {1, "Which word rhymes with star?", "car", {"stir", "stair", "stay"}},
    {1, "The opposite of big is ...", "small", {"tall", "large", "wide"}},
    {2, "Yesterday we ___ to the beach.", "went", {"go", "goed", "going"}},
    {2, "Which word is a verb?", "climb", {"ladder", "quickly", "tall"}},
    {2, "I wanted to play, ___ it was raining.", "but", {"or", "because", "so that"}},
    {2, "Which one is short for do not?", "don't", {"dont", "do'nt", "don,t"}},
    {2, "One leaf, many ...", "leaves", {"leafs", "leafes", "leave"}},
    {2, "Whose bone is it? It is the ...", "dog's bone", {"dogs bone", "dogs's bone", "dog bone's"}},
    {2, "Which word is an adjective?", "fluffy", {"kitten", "sleep", "softly"}},
    {2, "Which word means nearly the same as happy?", "cheerful", {"angry", "sleepy", "tiny"}},
    {3, "She sang ___ in the concert.", "beautifully", {"beautiful", "beauty", "beautify"}},
    {3, "Which word is a preposition?", "under", {"table", "crawl", "quick"}},
    {3, "He found ___ old map.", "an", {"a", "the a", "some"}},
    {3, "Which sentence is a command?", "Close the gate.", {"The gate is shut.", "Is it shut?", "What a gate!"}},
    {3, "What does the prefix in unhappy mean?", "not", {"again", "very", "before"}},
    {3, "Which words belong together? to make a decision", "to decide", {"to divide", "to describe", "to depend"}},
    {3, "They have ___ their homework.", "done", {"did", "do", "does"}},
    {3, "Which word is a conjunction?", "although", {"above", "always", "another"}},
    {4, "Which word is a pronoun?", "they", {"there", "then", "their house"}},
    {4, "The cat washed ___ paws.", "its", {"it's", "its'", "it is"}},
    {4, "Which one is a fronted adverbial? After lunch, we swam.", "After lunch", {"we swam", "we", "lunch"}},
    {4, "I could ___ helped you.", "have", {"of", "has", "off"}},
    {4, "Which noun is abstract?", "bravery", {"castle", "soldier", "armour"}},
    {4, "Which word joins the clauses? We stayed in since it was icy.", "since", {"stayed", "was", "icy"}},
    {5, "Which verb shows that something is not certain?", "might", {"will", "must", "is"}},
    {5, "Which word is a relative pronoun?", "whose", {"what's", "his", "ours"}},
    {5, "Which sentence is in the passive voice?", "The cake was eaten.", {"We ate the cake.", "Eat the cake.", "The cake smells nice."}},
    {5, "What do brackets add to a sentence?", "extra information", {"a question", "a command", "the end"}},
    {5, "Which word is a synonym of ancient?", "very old", {"brand new", "enormous", "far away"}},
    {5, "Neither Tom nor Ella ___ late.", "was", {"were", "are", "be"}},
    {6, "If I ___ you, I would ask for help.", "were", {"am", "be", "is"}},
    {6, "Which mark links two clauses of equal weight?", "semi-colon", {"apostrophe", "hyphen", "question mark"}},
    {6, "Which word is the object? The fox chased the hen.", "the hen", {"the fox", "chased", "fox chased"}},
    {6, "Which one is formal?", "We regret the delay.", {"Sorry it's late!", "Oops, bit late.", "It's late, sorry."}},
    {6, "Which word is an antonym of generous?", "selfish", {"kind", "wealthy", "gentle"}},
    {6, "The team, along with its coach, ___ arrived.", "has", {"have", "are", "were"}},
};

/// The same question for many words.
struct Rule {
    // From 1 to 6, as MakeAll uses it less one as an index without a check.
    int level;
    /// "{}" stands for the word.
    std::string text;
    /// How children get it wrong, "~" being the word. Without any, the answers for other words serve.
    std::vector<std::string> slips;
    // The first word goes into the text, the second is the right answer. Without slips, Add steps
    // 1, 4 and 7 pairs ahead for the wrong ones. With eight or more pairs these are always three
    // different other pairs; with seven, the last step would lead back to the word itself.
    std::vector<std::pair<std::string, std::string>> words;
};
// In rules without slips the order of the pairs matters: an answer must not also fit the words
// one, four and seven places before it, counted in a circle, so moving a pair changes the choices.
// Unlike singles, this list is filled at run time, and a global in another file whose constructor
// calls EnglishQuestions could come before that.
const std::vector<Rule> rules = {
    {1, "The opposite of {} is ...", {},
     {{"hot", "cold"}, {"up", "down"}, {"in", "out"}, {"day", "night"}, {"wet", "dry"}, {"fast", "slow"},
      {"old", "new"}, {"happy", "sad"}, {"open", "shut"}, {"full", "empty"}}},
    {1, "Which word rhymes with {}?", {},
     {{"cat", "hat"}, {"dog", "log"}, {"tree", "bee"}, {"cake", "lake"}, {"moon", "spoon"}, {"boat", "goat"},
      {"ring", "king"}, {"kite", "night"}, {"duck", "truck"}, {"chair", "bear"}, {"house", "mouse"}, {"ball", "wall"}}},
    {1, "One {}, two ...", {"~s", "~es", "~'s", "~"},
     {{"cat", "cats"}, {"box", "boxes"}, {"dog", "dogs"}, {"bus", "buses"}, {"fox", "foxes"}, {"dish", "dishes"},
      {"book", "books"}, {"apple", "apples"}, {"peach", "peaches"}, {"king", "kings"}}},
    {1, "Today I {}. Yesterday I ...", {"~ed", "~ing", "~s"},
     {{"play", "played"}, {"jump", "jumped"}, {"see", "saw"}, {"run", "ran"}, {"eat", "ate"}, {"say", "said"},
      {"go", "went"}, {"sit", "sat"}, {"get", "got"}, {"dig", "dug"}}},
    {2, "The opposite of {} is ...", {},
     {{"begin", "end"}, {"early", "late"}, {"strong", "weak"}, {"above", "below"}, {"remember", "forget"},
      {"loud", "quiet"}, {"rough", "smooth"}, {"arrive", "leave"}, {"push", "pull"}, {"lost", "found"}}},
    {2, "Which word means nearly the same as {}?", {},
     {{"begin", "start"}, {"tiny", "little"}, {"shout", "yell"}, {"quick", "fast"}, {"cross", "angry"},
      {"afraid", "scared"}, {"gift", "present"}, {"jump", "leap"}, {"look", "watch"}, {"unhappy", "sad"},
      {"close", "near"}}},
    {2, "One {}, two ...", {"~s", "~es", "~'s"},
     {{"baby", "babies"}, {"knife", "knives"}, {"wolf", "wolves"}, {"tooth", "teeth"}, {"foot", "feet"}, {"man", "men"},
      {"child", "children"}, {"cherry", "cherries"}, {"shelf", "shelves"}, {"goose", "geese"}, {"woman", "women"}}},
    {2, "Today I {}. Yesterday I ...", {"~ed", "~ing", "~s"},
     {{"come", "came"}, {"make", "made"}, {"take", "took"}, {"write", "wrote"}, {"find", "found"}, {"hold", "held"},
      {"tell", "told"}, {"buy", "bought"}, {"fly", "flew"}, {"draw", "drew"}, {"win", "won"}, {"sleep", "slept"}}},
    {3, "The opposite of {} is ...", {"un~", "dis~", "im~", "in~"},
     {{"honest", "dishonest"}, {"possible", "impossible"}, {"visible", "invisible"}, {"agree", "disagree"},
      {"lock", "unlock"}, {"patient", "impatient"}, {"correct", "incorrect"}, {"kind", "unkind"},
      {"appear", "disappear"}, {"lucky", "unlucky"}}},
    {3, "In a {} way means ...", {"~ly", "~ily", "~lly"},
     {{"quick", "quickly"}, {"happy", "happily"}, {"gentle", "gently"}, {"angry", "angrily"}, {"easy", "easily"},
      {"careful", "carefully"}, {"noisy", "noisily"}, {"simple", "simply"}, {"brave", "bravely"}, {"lazy", "lazily"}}},
    {3, "Which word means nearly the same as {}?", {},
     {{"enormous", "huge"}, {"silent", "quiet"}, {"clever", "smart"}, {"frightened", "scared"}, {"answer", "reply"},
      {"choose", "pick"}, {"mistake", "error"}, {"rich", "wealthy"}, {"hurry", "rush"}, {"collect", "gather"},
      {"strange", "odd"}, {"damp", "wet"}}},
    {3, "Today I {}. Yesterday I ...", {"~ed", "~ing", "~s"},
     {{"catch", "caught"}, {"teach", "taught"}, {"bring", "brought"}, {"think", "thought"}, {"begin", "began"},
      {"choose", "chose"}, {"break", "broke"}, {"throw", "threw"}, {"know", "knew"}, {"hide", "hid"}, {"feel", "felt"},
      {"grow", "grew"}}},
    {4, "Which word means: {}?", {},
     {{"someone who writes books", "author"}, {"a baby frog", "tadpole"}, {"land with water all round it", "island"},
      {"a hundred years", "century"}, {"very very old", "ancient"}, {"to say sorry", "apologise"},
      {"a doctor for animals", "vet"}, {"a person who flies a plane", "pilot"}, {"to grow less", "decrease"},
      {"a book of maps", "atlas"}, {"the time when the sun comes up", "dawn"}}},
    {4, "Which word means nearly the same as {}?", {},
     {{"brave", "courageous"}, {"ordinary", "usual"}, {"vanish", "disappear"}, {"difficult", "hard"},
      {"purchase", "buy"}, {"assist", "help"}, {"conceal", "hide"}, {"rapid", "swift"}, {"weary", "tired"},
      {"cautious", "careful"}, {"furious", "angry"}}},
    {4, "The opposite of {} is ...", {},
     {{"ancient", "modern"}, {"increase", "decrease"}, {"accept", "refuse"}, {"victory", "defeat"},
      {"expand", "shrink"}, {"cheap", "expensive"}, {"guilty", "innocent"}, {"temporary", "permanent"},
      {"permit", "forbid"}, {"entrance", "exit"}, {"shallow", "deep"}}},
    {4, "I {} it now. I have already ... it.", {"~ed", "~en", "~ing"},
     {{"write", "written"}, {"take", "taken"}, {"break", "broken"}, {"see", "seen"}, {"do", "done"}, {"give", "given"},
      {"eat", "eaten"}, {"draw", "drawn"}, {"choose", "chosen"}, {"hide", "hidden"}, {"steal", "stolen"}}},
    {5, "Which word means: {}?", {},
     {{"to look at something closely", "examine"}, {"a person who designs buildings", "architect"},
      {"the study of the stars", "astronomy"}, {"the line where sky and land meet", "horizon"},
      {"to make something bigger", "enlarge"}, {"lasting for ever", "eternal"},
      {"an animal that eats only plants", "herbivore"}, {"a long journey by sea", "voyage"},
      {"to send goods to other countries", "export"}, {"a person who has seen a crime", "witness"},
      {"a plan of the things to do", "schedule"}}},
    {5, "Which word means nearly the same as {}?", {},
     {{"reluctant", "unwilling"}, {"abundant", "plentiful"}, {"hostile", "unfriendly"}, {"genuine", "real"},
      {"peculiar", "odd"}, {"essential", "necessary"}, {"obstinate", "stubborn"}, {"fragile", "delicate"},
      {"vacant", "empty"}, {"commence", "begin"}, {"attempt", "try"}}},
    {5, "The opposite of {} is ...", {},
     {{"artificial", "natural"}, {"maximum", "minimum"}, {"ascend", "descend"}, {"arrogant", "humble"},
      {"cruel", "kind"}, {"transparent", "opaque"}, {"optimist", "pessimist"}, {"majority", "minority"},
      {"voluntary", "compulsory"}, {"rigid", "flexible"}, {"praise", "criticise"}}},
    {5, "Which noun belongs to the verb {}?", {"~ment", "~ation", "~ness", "~ance"},
     {{"decide", "decision"}, {"explain", "explanation"}, {"move", "movement"}, {"discover", "discovery"},
      {"invent", "invention"}, {"perform", "performance"}, {"enjoy", "enjoyment"}, {"arrive", "arrival"},
      {"divide", "division"}, {"describe", "description"}, {"imagine", "imagination"}}},
    {6, "Which word means: {}?", {},
     {{"a long speech by one person on a stage", "monologue"}, {"to guess roughly how much", "estimate"},
      {"rule by the people", "democracy"}, {"the story of one's own life", "autobiography"},
      {"able to live in water and on land", "amphibious"}, {"agreed by everybody", "unanimous"},
      {"a remedy for poison", "antidote"}, {"remains of life kept in rock", "fossil"},
      {"to make a law no longer count", "abolish"}, {"fear of narrow places", "claustrophobia"},
      {"a person who pays no attention to danger", "daredevil"}}},
    {6, "Which word means nearly the same as {}?", {},
     {{"ambiguous", "unclear"}, {"diligent", "hard-working"}, {"inevitable", "unavoidable"}, {"meticulous", "thorough"},
      {"benevolent", "kind"}, {"tranquil", "calm"}, {"candid", "frank"}, {"obsolete", "outdated"},
      {"persuade", "convince"}, {"futile", "pointless"}, {"vivid", "bright"}}},
    {6, "The opposite of {} is ...", {},
     {{"conceal", "reveal"}, {"prosperity", "poverty"}, {"superior", "inferior"}, {"deliberate", "accidental"},
      {"hostile", "friendly"}, {"mobile", "stationary"}, {"sparse", "dense"}, {"captivity", "freedom"},
      {"deteriorate", "improve"}, {"optional", "compulsory"}, {"vague", "precise"}}},
    {6, "Which noun belongs to the verb {}?", {"~ment", "~ation", "~ness", "~ance"},
     {{"hesitate", "hesitation"}, {"persuade", "persuasion"}, {"exist", "existence"}, {"interfere", "interference"},
      {"conclude", "conclusion"}, {"achieve", "achievement"}, {"occur", "occurrence"}, {"recognise", "recognition"},
      {"apply", "application"}, {"compete", "competition"}, {"oblige", "obligation"}}},
};

// Replaces only the first occurrence. The sign must be in the text, or find gives npos and replace
// throws out_of_range; so each rule's text needs its {} and each slip its ~. The text is taken by
// value, which leaves the rule itself unchanged.
std::string Replace(std::string text, const std::string& sign, const std::string& word) {
    return text.replace(text.find(sign), sign.size(), word);
}

/// "take" and "~ing" make "taking".
std::string Slip(const std::string& slip, std::string word) {
    // Holds for endings that begin with a, e or i, such as ~ation, ~ed and ~ing. Prefixes such as
    // un~ do not start with the sign, ~s and ~ment go on with a consonant, and a bare ~ has no
    // ending at all.
    bool joinsVowel = slip.starts_with('~') && slip.size() > 1 && std::string("aei").find(slip[1]) != std::string::npos;
    // Drops a final e before such an ending, so take and ~ed make taked. A double e stays, so see
    // gives seeing, and a word like play is left as it is.
    if (joinsVowel && word.ends_with('e') && !word.ends_with("ee")) word.pop_back();
    return Replace(slip, "~", word);
}

// Makes one question from each pair of the rule and appends it to the list of its level, so ten
// pairs make ten questions.
void Add(std::vector<EnglishQuestion>& all, const Rule& rule) {
    for (std::size_t i = 0; i < rule.words.size(); ++i) {
        auto& [word, right] = rule.words[i];
        // For the rule about rhymes, the pair of dog and log makes "Which word rhymes with dog?"
        // with log as the right answer.
        EnglishQuestion question{Replace(rule.text, "{}", word), right, {}};
        // A slip that happens to fit gives the right answer itself, as ~es does for box, so wrong
        // can contain right.
        for (auto& slip : rule.slips) question.wrong.push_back(Slip(slip, word));
        // Borrows the answers 1, 4 and 7 pairs further on, going round at the end. For hot in the
        // first rule these are down, dry and sad. For full, the last of its ten pairs, 10, 13 and
        // 16 become the places 0, 3 and 6, which give cold, night and new.
        if (rule.slips.empty())
            for (std::size_t away : {1, 4, 7}) question.wrong.push_back(rule.words[(i + away) % rule.words.size()].second);
        all.push_back(std::move(question));
    }
}

// Fills one list per level from both sources before it mixes them, so that finished questions and
// those from rules are spread among each other.
std::array<std::vector<EnglishQuestion>, 6> MakeAll() {
    std::array<std::vector<EnglishQuestion>, 6> all;
    // Levels count from 1 and places from 0. The [] of std::array does not check, so a level
    // outside 1 to 6 in the table would reach past the lists.
    for (auto& single : singles)
        all[std::size_t(single.level - 1)].push_back({single.text, single.right, {std::begin(single.wrong), std::end(single.wrong)}});
    for (auto& rule : rules) Add(all[std::size_t(rule.level - 1)], rule);
    // Without this, questions of the same rule would follow one another. Each level gets a new
    // generator with the same fixed seed, so the order is the same at each start of a program
    // built with the same standard library.
    for (auto& level : all) std::shuffle(level.begin(), level.end(), std::mt19937(6));
    return all;
}

}

// Gives a reference to a list that lives until the program ends, so callers may keep it but cannot
// change it through this.
const std::vector<EnglishQuestion>& EnglishQuestions(int level) {
    // Made only once, even if several threads arrive together, as the language promises for static
    // locals.
    static const auto all = MakeAll();
    // Unlike [] this checks: level 7 asks for place 6 and throws out_of_range, and level 0 becomes
    // the largest size_t and throws as well.
    return all.at(std::size_t(level - 1));
}

}
