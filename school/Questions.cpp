/*
 * Makes up questions for a subject and a level and keeps each one under an id. Batch fills its
 * places through Ask, or now and then through Special; Ask picks the maker for the subject, the
 * makers build their Json with Choice, Typed or Sum, or directly for spelling, and Remember adds
 * the id and stores the result for Get. The makers share a source of chance and the counters in
 * _used, which decide what comes next, so the order of calls changes what is asked.
 */
#include "school/Questions.h"

#include <algorithm>

#include "school/English.h"
#include "school/Media.h"

namespace School {

namespace {

// One list for each level from 1 to 6, found at level - 1. Spelling goes through a list in this
// order, and a word also names its sound file.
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

// The right answer goes in first, so a wrong one that happens to equal it is dropped as a
// duplicate and just one option is correct. At most three wrong ones are kept, the earliest first,
// so callers put the most telling mistakes at the front. With few distinct ones there are simply
// fewer options.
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

// Has the same fields as Choice, with the expected answer as the single entry, so both kinds can
// be read alike.
Json Questions::Typed(const std::string& text, const std::string& answer) const {
    return {{"textNoAnswer", text},
            {"answer", answer},
            {"answers", Json::array({{{"body", answer}, {"isCorrect", true}}})},
            {"presentationType", "free_text"}};
}

Json Questions::Sum(const std::string& text, int answer) {
    // A draw of 0 out of 0 to 2 has the learner type the number instead of choosing it.
    if (Number(0, 2) == 0) return Typed(text, Text(answer));
    // Wrong by what children get wrong: one more or less, or a slip in the tens.
    std::vector<std::string> wrong;
    for (int slip : {1, -1, 10, -10, 2}) {
        // Large answers get larger slips: 450 leads to 460, 440, 550, 350 and 470. Negative
        // options are dropped, so 5 leads to 6, 4, 15 and 7, and even 0 still has the three that
        // Choice can use.
        int option = answer + slip * (answer > 200 ? 10 : 1);
        if (option >= 0) wrong.push_back(Text(option));
    }
    // Choice takes the first three, so without this shuffle 450 would be offered with 460, 440 and
    // 550 each time.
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
    // The count is part of the picture's name, as in "1f34e-5.png", so a picture is asked for with
    // each count from 2 to 10. The line break is sent as a backslash and an n, not as a real one.
    return Sum("image(picture_questions/" + std::string(thing.code) + "-" + Text(count) + ".png)\\nHow many " + thing.name +
                   " can you see?", count);
}

Json Questions::Tables() {
    int a = Number(2, 12), b = Number(2, 12);
    return Sum(Text(a) + " × " + Text(b) + " =", a * b);
}

// The level must be 1 to 6, which Ask sees to. Counting is tried first and only for level 1; the
// rest is chosen by level and a draw.
Json Questions::Maths(int level) {
    if (level == 1 && Number(0, 3) == 0) return Counting();
    auto ask = [&](int a, const char* sign, int b, int answer) {
        return Sum(Text(a) + " " + sign + " " + Text(b) + " =", answer);
    };
    auto add = [&](int most) {
        // The limit is for the sum, not for each number. Because a stops one short of it, b has at
        // least 1 to draw from.
        int a = Number(1, most - 1), b = Number(1, most - a);
        return ask(a, "+", b, a + b);
    };
    auto subtract = [&](int most) {
        // As b is at most a, the result may be 0 but not negative.
        int a = Number(2, most), b = Number(1, a);
        return ask(a, "−", b, a - b);
    };
    auto times = [&](std::vector<int> tables, int most) {
        int a = tables[std::size_t(Number(0, int(tables.size()) - 1))], b = Number(2, most);
        // Either number may stand first, so a table is practised both ways round.
        return Number(0, 1) ? ask(a, "×", b, a * b) : ask(b, "×", a, a * b);
    };
    auto divide = [&](int most) {
        // Starts from the answer, so nothing is left over: 7 and 8 give "56 ÷ 7 =" with the answer
        // 8.
        int a = Number(2, most), b = Number(2, most);
        return ask(a * b, "÷", a, b);
    };
    // Level and draw together make the case: level 3 with a draw of 2 is 32, a division. Level 6
    // has no case 63, so that draw goes to the equation in the default.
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
            // Multiplying first keeps the answer whole: part 4 and n 6 ask for [1/4] of 24.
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
            // The amount is a multiple of 10, so the division is exact: 30% of 70 is 70 / 10 * 3 =
            // 21.
            int tenths = Number(1, 9), n = Number(2, 12) * 10;
            return Sum("What is " + Text(tenths * 10) + "% of " + Text(n) + "?", n / 10 * tenths);
        }
        case 52: {
            // Counts in whole tenths, so no rounding can creep in: 27 and 35 are shown as 2.7 +
            // 3.5 and give 62, or 6.2. Choice is called directly because Sum can only offer whole
            // numbers.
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
            // The first wrong answer is what working from left to right gives: for 2 + 3 × 4 that
            // is 20 instead of 14. Options can coincide, as with three twos, where 6 turns up
            // again and Choice drops it.
            int a = Number(2, 9), b = Number(2, 9), c = Number(2, 9);
            return Choice(Text(a) + " + " + Text(b) + " × " + Text(c) + " =", Text(a + b * c),
                          {Text((a + b) * c), Text(a * b + c), Text(a + b + c), Text(a + b * c + 1)});
        }
        case 61: {
            // As b is larger than a, the answer is below zero. Sum would throw out nearly all
            // wrong options for it, so they are given here: 3 − 8 is -5, against 5, 11 and -6.
            int a = Number(1, 9), b = Number(a + 1, a + 12);
            return Choice(Text(a) + " − " + Text(b) + " =", Text(a - b), {Text(b - a), Text(a + b), Text(a - b - 1)});
        }
        case 62: {
            // The ranges keep a + b below part, so the sum is less than a whole. For 2/7 + 3/7 the
            // first wrong option is 5/14, from adding the denominators too.
            int part = Number(5, 9), a = Number(1, part - 3), b = Number(1, part - a - 1);
            auto of = [&](int n, int d) { return "[" + Text(n) + "/" + Text(d) + "]"; };
            return Choice(of(a, part) + " + " + of(b, part) + " =", of(a + b, part),
                          {of(a + b, 2 * part), of(a + b + 1, part), of(a * b, part), of(part, a + b)});
        }
        default: {
            // The solution is picked first, so it is whole: n = 4 with 3 and 5 gives "3n + 5 =
            // 17".
            int x = Number(2, 12), a = Number(2, 9), b = Number(1, 20);
            return Sum(Text(a) + "n + " + Text(b) + " = " + Text(a * x + b) + "\\nWhat is n?", x);
        }
    }
}

Json Questions::English(int level) {
    auto& all = EnglishQuestions(level);
    // Each level has its own counter and goes round its list, so a question comes back only after
    // the others of that level. The list must not be empty, as the remainder divides by its size.
    auto& next = all[std::size_t(_used["english" + Text(level)]++) % all.size()];
    return Choice(next.text, next.right, next.wrong);
}

// Sets audioPath even when it is empty, which keeps Remember from putting a path of its own there.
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

// Takes eight unusual kinds in turn, one a call, and returns a list because the last kind has two
// questions that belong together. With n from 3 to 7, the smaller counts used as wrong answers
// stay above zero.
std::vector<Json> Questions::Special() {
    auto picture = [](const std::string& name) { return "image(picture_questions/" + name + ".png)"; };
    auto near = [](int answer) { return std::vector{Text(answer - 1), Text(answer + 1), Text(answer + 2)}; };
    int n = Number(3, 7);
    switch (_used["special"]++ % 8) {
        case 0: {
            auto apples = [&](int count) { return picture("1f34e-" + Text(count)); };
            return {Choice("Where are " + Text(n) + " apples?", apples(n), {apples(n - 1), apples(n + 1), apples(n + 2)})};
        }
        case 1:
            return {Choice(picture("1f986-" + Text(n + 9) + "-row") + "\\nHow many ducks swim in this row?", Text(n + 9), near(n + 9))};
        case 2: return {Choice(std::string(std::size_t(n), '#') + "\\nHow many pairs of paw prints are there?", Text(n), near(n))};
        case 3:
            // Two jars and then one are sold, so n + 4 leaves n + 1. The numbers are written as
            // words among details that don't matter.
            return {Choice("On Saturday Mia and her grandfather went to the market with " + Text(n + 4) + " jars of honey. They put up their "
                           "table between the baker and a man who sold old clocks. It was cold, so they drank hot chocolate and stamped "
                           "their feet. A woman with a red scarf bought two jars for her sister. Later a boy came back with his father "
                           "and bought one more. Then it began to snow, everybody went home, and the two packed up as well.\\n"
                           "How many jars did they take home?",
                           Text(n + 1), near(n + 1))};
        case 4: return {Choice("Is " + Text(n) + " an even number?", n % 2 ? "no" : "yes", {n % 2 ? "yes" : "no"})};
        // Sets a larger number against ones that look alike: for n = 3 it is 31 against 29 and 13.
        case 5: return {Choice("Which is the most?", Text(n * 10 + 1), {Text(n * 10 - 1), Text(n + 10)})};
        case 6: return {Typed("What is half of " + Text(2 * n + 1) + "?", Text(n) + ".5")};
        default:
            // The second question goes on from the answer to the first, so they have to stay in
            // this order: with n = 3, 8 marbles become 6 and then 10.
            return {Choice("Tom has " + Text(n + 5) + " marbles. He gives 2 to Ella.\\nHow many has he now?", Text(n + 3), near(n + 3)),
                    Choice("Then Tom finds 4 more marbles.\\nHow many has he now?", Text(n + 7), near(n + 7))};
    }
}

Json Questions::Remember(Json question, bool easy, bool hasNext) {
    // Counts on from the questions stored so far, so the id is new as long as none is removed.
    int id = 9000 + int(_asked.size());
    question.update({{"id", id}, {"hasNext", hasNext}, {"priority", easy ? "EASY" : "PRIMARY"}, {"value", easy ? 2 : 3}});
    // Every other one can be read out.
    if (!question.contains("audioPath"))
        question["audioPath"] = CanSpeak() && id % 2 ? "questions/" + Text(id) + ".wav" : "";
    return _asked[id] = question;
}

Json Questions::Ask(const std::string& subject, int level, bool easy) {
    // An easy question comes from one level below, but level 1 stays at 1. The clamp also guards
    // the word lists and the cases in Maths, which have nothing outside 1 to 6.
    level = std::clamp(easy ? level - 1 : level, 1, 6);
    // A subject that isn't named here is treated as maths.
    return Remember(subject == "english" ? English(level) : subject == "spelling" ? Spelling(level)
                    : subject == "tables" ? Tables() : Maths(level), easy, false);
}

// A first batch has five places, the first two easy, and a later one has three. A special with two
// parts fills one place, so the batch can come out longer.
Json Questions::Batch(const std::string& subject, int level, bool first) {
    Json batch = Json::array();
    for (int i = 0; i < (first ? 5 : 3); ++i) {
        bool easy = first && i < 2;
        // The counter moves only for maths places that aren't easy, since the tests before it stop
        // early. A first batch takes it to 3, so the next maths place after that gets a special.
        if (easy || subject != "maths" || ++_used["batches"] % 4 != 0) {
            batch.push_back(Ask(subject, level, easy));
            continue;
        }
        auto together = Special();
        // All but the last part are marked as having a next one. The comparison is by address, so
        // the loop must run over references; a copy would never match.
        for (auto& question : together) batch.push_back(Remember(question, false, &question != &together.back()));
    }
    return batch;
}

const Json& Questions::Get(int id) const {
    // An unknown id gives a null Json that lives as long as the program, so the returned reference
    // is valid either way.
    static const Json none;
    auto found = _asked.find(id);
    return found == _asked.end() ? none : found->second;
}

}
