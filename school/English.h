#pragma once
#include <string>
#include <vector>

namespace School {

struct EnglishQuestion {
    std::string text, right;
    std::vector<std::string> wrong;
};

/// All that can be asked in English at a level from 1 to 6, well mixed.
const std::vector<EnglishQuestion>& EnglishQuestions(int level);

}
