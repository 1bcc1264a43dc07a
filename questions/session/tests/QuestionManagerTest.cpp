#include "questions/session/QuestionManager.h"

#include "engine/ui/tests/UiFixture.h"

namespace {

using namespace Kelvex::Questions;

struct QuestionManagerTest : UiTest {
    /// Plays a story: "+AB~c" adds a batch of these questions, small letters being easy ones and "~" saying that the next
    /// one belongs to it; "?" asks, "!" is a wrong answer, "/" says that it could not be asked. Returns what was asked.
    static std::string Play(const std::string& story) {
        QuestionManager pool;
        std::string asked;
        std::vector<Question> batch;
        bool adds = false;
        for (char sign : story + " ") {
            if (sign == '+') adds = true;
            else if (sign == '~') batch.back().hasNext = true;
            else if (sign == '?') {
                auto question = pool.RetrieveQuestion();
                asked += question ? question->textNoAnswer : "-";
            } else if (sign == '!') pool.MakeNextQuestionEasy();
            else if (sign == '/') pool.LeaveSequence();
            else if (sign != ' ')
                batch.push_back({.id = int(batch.size()), .textNoAnswer = {sign}, .priority = std::islower(sign) ? "EASY" : "PRIMARY"});
            else if (std::exchange(adds, false)) pool.AddQuestions(std::exchange(batch, {}));
        }
        return asked;
    }
};

TEST_F(QuestionManagerTest, DecidesWhatComesNext) {
    for (auto [story, asked] : {std::pair{"?", "-"},
                                {"+ABC ???", "ABC"},
                                // Newer batches first, but nothing parts what belongs together.
                                {"+ABC ? +XY ????", "AXYBC"},
                                {"+A~BC ? +XY ????", "ABXYC"},
                                {"+A~B~CD ? +XY ? +Z ?????", "ABCZXYD"},
                                // After a mistake an easy one, after a mistake there a usual one.
                                {"+abCD ?!?!?!?", "CaDb"},
                                {"+CDE ?!? +x !?!?", "CDEx"},
                                // What belongs together does so after a mistake too: the easy one comes when it is over.
                                {"+aA~BC ?! +XY ????", "ABaXY"},
                                {"+Aa~bB ?!? +cC ??", "AabC"},
                                {"+A~B~CDE ?/??", "ADE"},
                                // The same one never comes twice in a row; the oldest come again when there are no more.
                                {"+AAB ???", "ABA"},
                                {"+AB ??????", "ABABAB"},
                                {"+AB ??? +C ???", "ABACBA"},
                                {"+aB ?!???", "BaBa"}})
        EXPECT_EQ(Play(story), asked) << story;
}

}
