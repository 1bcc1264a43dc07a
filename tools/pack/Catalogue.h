#pragma once
#include <string>

namespace Pack {

/// Tells which pictures and free sounds have a word in their name, and shows the pictures on a sheet, in the same order.
void Find(const std::string& word, const std::string& sheet);

}
