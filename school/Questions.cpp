#include "school/Questions.h"

#include <algorithm>

#include "school/Media.h"

namespace School {

namespace {

struct Grammar {
    int level;
    const char *text, *right, *wrong[3];
};
constexpr Grammar grammar[] = {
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

const std::vector<std::string> words[] = {
    {"cat", "ship", "frog", "tree", "moon", "rain", "book", "hand", "fish", "star", "chin", "jump", "nest", "road",
     "ball", "bed", "sit", "hat", "leg", "pen", "cup", "dog", "pig", "bus", "mud", "green", "black", "duck", "sock",
     "king", "wing", "shop", "thin", "food", "boat", "coat", "farm", "corn", "light", "train"},
    {"apple", "happy", "water", "night", "money", "every", "people", "because", "climb", "badge", "knock", "parents",
     "Wednesday", "window", "puppies", "door", "floor", "move", "bath", "kind", "prove", "behind", "child", "wild",
     "most", "only", "both", "old", "cold", "gold", "half", "again", "grass", "class", "path", "pretty", "beautiful",
     "after", "father", "sugar"},
    {"island", "caught", "strange", "circle", "history", "answer", "heart", "bicycle", "weight", "February",
     "breathe", "library", "promise", "minute", "surprise", "actual", "address", "appear", "arrive", "believe",
     "breath", "possible", "busy", "business", "centre", "century", "certain", "complete", "consider", "continue",
     "decide", "describe", "different", "difficult", "early", "earth", "strength", "enough", "exercise", "experience"},
    {"accident", "favourite", "naughty", "separate", "calendar", "important", "knowledge", "question", "quarter",
     "disappear", "remember", "therefore", "thought", "extreme", "experiment", "popular", "famous", "forward", "fruit",
     "grammar", "group", "guard", "guide", "height", "imagine", "increase", "interest", "learn", "length",
     "material", "medicine", "mention", "natural", "notice", "occasion", "often", "opposite", "ordinary",
     "particular", "peculiar"},
    {"ancient", "curiosity", "definite", "foreign", "lightning", "marvellous", "necessary", "parliament", "rhythm",
     "stomach", "vegetable", "yacht", "neighbour", "language", "muscle", "achieve", "amateur", "apparent",
     "attached", "available", "average", "awkward", "bargain", "soldier", "category", "cemetery", "community",
     "competition", "controversy", "convenience", "correspond", "criticise", "desperate", "determined", "develop",
     "dictionary", "environment", "equipment", "excellent", "familiar"},
    {"accommodate", "conscience", "embarrass", "exaggerate", "guarantee", "mischievous", "privilege", "restaurant",
     "queue", "secretary", "temperature", "committee", "existence", "hindrance", "pronunciation", "aggressive",
     "appreciate", "communicate", "conscious", "disastrous", "explanation", "frequently", "government", "harass",
     "identity", "immediate", "individual", "interfere", "interrupt", "leisure", "nuisance", "occupy", "opportunity",
     "persuade", "physical", "prejudice", "profession", "programme", "recognise", "recommend"}};

std::string Text(int number) { return std::to_string(number); }

}

Json Questions::Choice(const std::string& text, const std::string& right, std::vector<std::string> wrong) {
    std::vector<std::string> options = {right};
    for (auto& option : wrong)
        if (std::find(options.begin(), options.end(), option) == options.end() && options.size() < 4)
            options.push_back(option);
    std::shuffle(options.begin(), options.end(), _chance);
    Json answers = Json::array();
    for (auto& option : options) answers.push_back({{"body", option}, {"isCorrect", option == right}});
    return {{"textNoAnswer", text}, {"answer", right}, {"answers", answers}, {"presentationType", "multiple_choice"}};
}

Json Questions::Sum(const std::string& text, int answer) {
    if (Number(0, 2) == 0)
        return {{"textNoAnswer", text},
                {"answer", Text(answer)},
                {"answers", Json::array({{{"body", Text(answer)}, {"isCorrect", true}}})},
                {"presentationType", "free_text"}};
    // Wrong by what children get wrong: one more or less, or a slip in the tens.
    std::vector<std::string> wrong;
    for (int slip : {1, -1, 10, -10, 2}) {
        int option = answer + slip * (answer > 200 ? 10 : 1);
        if (option >= 0) wrong.push_back(Text(option));
    }
    std::shuffle(wrong.begin(), wrong.end(), _chance);
    return Choice(text, Text(answer), wrong);
}

Json Questions::Counting() {
    struct Thing {
        const char *code, *name;
    };
    constexpr Thing things[] = {{"1f34e", "apples"}, {"2b50", "stars"},    {"1f41f", "fish"},    {"1f438", "frogs"},
                                {"1f388", "balloons"}, {"1f9c1", "cakes"}, {"1f955", "carrots"}, {"1f986", "ducks"}};
    auto& thing = things[Number(0, int(std::size(things)) - 1)];
    int count = Number(2, 10);
    return Sum("image(picture_questions/" + std::string(thing.code) + "-" + Text(count) + ".png)\\nHow many " + thing.name +
                   " can you see?", count);
}

Json Questions::Tables() {
    int a = Number(2, 12), b = Number(2, 12);
    return Sum(Text(a) + " × " + Text(b) + " =", a * b);
}

Json Questions::Maths(int level) {
    if (level == 1 && Number(0, 3) == 0) return Counting();
    auto ask = [&](int a, const char* sign, int b, int answer) {
        return Sum(Text(a) + " " + sign + " " + Text(b) + " =", answer);
    };
    auto add = [&](int most) {
        int a = Number(1, most - 1), b = Number(1, most - a);
        return ask(a, "+", b, a + b);
    };
    auto subtract = [&](int most) {
        int a = Number(2, most), b = Number(1, a);
        return ask(a, "−", b, a - b);
    };
    auto times = [&](std::vector<int> tables, int most) {
        int a = tables[std::size_t(Number(0, int(tables.size()) - 1))], b = Number(2, most);
        return Number(0, 1) ? ask(a, "×", b, a * b) : ask(b, "×", a, a * b);
    };
    auto divide = [&](int most) {
        int a = Number(2, most), b = Number(2, most);
        return ask(a * b, "÷", a, b);
    };
    switch (level * 10 + Number(0, 3)) {
        case 10: return add(10);
        case 11: return subtract(10);
        case 12: return add(20);
        case 13: {
            int n = Number(1, 10);
            return Sum("What is double " + Text(n) + "?", 2 * n);
        }
        case 20: return add(100);
        case 21: return subtract(100);
        case 22: return times({2, 5, 10}, 12);
        case 23: {
            int n = Number(1, 20);
            return Sum("What is half of " + Text(2 * n) + "?", n);
        }
        case 30: return add(500);
        case 31: return times({3, 4, 8}, 12);
        case 32: return divide(8);
        case 33: {
            int part = Number(3, 5), n = Number(2, 9);
            return Sum("What is [1/" + Text(part) + "] of " + Text(part * n) + "?", n);
        }
        case 40: return subtract(1000);
        case 41: return times({6, 7, 9, 11, 12}, 12);
        case 42: return divide(12);
        case 43: {
            int a = Number(3, 12), b = Number(2, 9);
            return Sum("A garden is " + Text(a) + " m long and " + Text(b) + " m wide.\\nHow many metres of fence go round it?",
                       2 * (a + b));
        }
        case 50: return times({15, 20, 25, 30, 50}, 9);
        case 51: {
            int tenths = Number(1, 9), n = Number(2, 12) * 10;
            return Sum("What is " + Text(tenths * 10) + "% of " + Text(n) + "?", n / 10 * tenths);
        }
        case 52: {
            int a = Number(11, 48), b = Number(11, 48);
            auto tenth = [](int n) { return Text(n / 10) + "." + Text(n % 10); };
            return Choice(tenth(a) + " + " + tenth(b) + " =", tenth(a + b),
                          {tenth(a + b + 1), tenth(a + b + 10), tenth(a + b - 1), tenth(a + b - 10)});
        }
        case 53: {
            int minutes = Number(2, 11) * 5;
            return Sum("A film starts at 4:" + std::string(minutes < 10 ? "0" : "") + Text(minutes) +
                           ".\\nHow many minutes is it until 5 o'clock?", 60 - minutes);
        }
        case 60: {
            int a = Number(2, 9), b = Number(2, 9), c = Number(2, 9);
            return Choice(Text(a) + " + " + Text(b) + " × " + Text(c) + " =", Text(a + b * c),
                          {Text((a + b) * c), Text(a * b + c), Text(a + b + c), Text(a + b * c + 1)});
        }
        case 61: {
            int a = Number(1, 9), b = Number(a + 1, a + 12);
            return Choice(Text(a) + " − " + Text(b) + " =", Text(a - b), {Text(b - a), Text(a + b), Text(a - b - 1)});
        }
        case 62: {
            int part = Number(5, 9), a = Number(1, part - 3), b = Number(1, part - a - 1);
            auto of = [&](int n, int d) { return "[" + Text(n) + "/" + Text(d) + "]"; };
            return Choice(of(a, part) + " + " + of(b, part) + " =", of(a + b, part),
                          {of(a + b, 2 * part), of(a + b + 1, part), of(a * b, part), of(part, a + b)});
        }
        default: {
            int x = Number(2, 12), a = Number(2, 9), b = Number(1, 20);
            return Sum(Text(a) + "n + " + Text(b) + " = " + Text(a * x + b) + "\\nWhat is n?", x);
        }
    }
}

Json Questions::English(int level) {
    std::vector<const Grammar*> fitting;
    for (auto& item : grammar)
        if (item.level == level) fitting.push_back(&item);
    auto& item = *fitting[std::size_t(_used["english" + Text(level)]++) % fitting.size()];
    return Choice(item.text, item.right, {item.wrong[0], item.wrong[1], item.wrong[2]});
}

Json Questions::Spelling(int level) {
    auto& list = words[level - 1];
    auto& word = list[std::size_t(_used["spelling" + Text(level)]++) % list.size()];
    // Without a voice the word is only shown.
    return {{"textNoAnswer", ""},
            {"answer", word},
            {"answers", Json::array({{{"body", word}, {"isCorrect", true}}})},
            {"presentationType", CanSpeak() && Number(0, 1) ? "audio_only" : "cover"},
            {"audioPath", CanSpeak() ? "words/" + word + ".wav" : ""}};
}

Json Questions::Ask(const std::string& subject, int level, bool easy) {
    level = std::clamp(easy ? level - 1 : level, 1, 6);
    Json question = subject == "english" ? English(level) : subject == "spelling" ? Spelling(level)
                    : subject == "tables" ? Tables() : Maths(level);
    int id = 9000 + int(_asked.size());
    question.update({{"id", id}, {"hasNext", false}, {"priority", easy ? "EASY" : "PRIMARY"}, {"value", easy ? 2 : 3}});
    if (!question.contains("audioPath")) question["audioPath"] = "";
    return _asked[id] = question;
}

const Json& Questions::Get(int id) const {
    static const Json none;
    auto found = _asked.find(id);
    return found == _asked.end() ? none : found->second;
}

}
