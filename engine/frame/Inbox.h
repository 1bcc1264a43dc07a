#pragma once
#include <functional>

/// What comes from outside (replies, finished loads, device answers) waits here until the input stage of the
/// next frame, and is then delivered in order of arrival. `Post` may be called from any thread.
///
///     Inbox::Post([reply] { reply->Finish(); });
namespace Engine::Inbox {

void Post(std::function<void()> delivery);
/// Delivers what had arrived when the call began; called by the frame loop.
void Deliver();

}
