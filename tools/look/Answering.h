#pragma once
#include <string>

class Child;

/// Answers the next question that can be answered, by a tap or by typing, however it is asked.
namespace Answering {

void Right(Child& child);
/// Only if there is a question.
void RightIfAsked(Child& child);
void Wrong(Child& child);
void With(Child& child, const std::string& answer);

}
