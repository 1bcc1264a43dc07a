/*
 * Keeps waiting questions in two stacks, easy and primary, whose last element comes next.
 * Retrieved questions move to a queue, which supplies the oldest again when the chosen stack gives
 * nothing new. The last new question decides whether a sequence is running, and a running sequence
 * goes before new batches and easy questions.
 */
#include "questions/session/QuestionManager.h"

#include "engine/log/Log.h"
#include "questions/media/QuestionAssetDownloader.h"

namespace Kelvex::Questions {

void QuestionManager::AddQuestions(const std::vector<Question>& batch) {
    // What is left of a running sequence goes on before the new batch.
    auto& running = _lastAsked ? ListOf(*_lastAsked) : _primaryQuestions;
    Questions sequence;
    for (bool goesOn = IsInSequence(); goesOn && !running.empty(); running.pop_back()) {
        sequence.push_back(running.back());
        goesOn = running.back().hasNext;
    }
    for (auto question = batch.rbegin(); question != batch.rend(); ++question) ListOf(*question).push_back(*question);
    // With A asked and B belonging to it, the list C, B gets the batch X, Y and becomes C, Y, X,
    // B: next come B, X, Y, C.
    running.insert(running.end(), sequence.rbegin(), sequence.rend());
    Preload();
}

std::optional<Question> QuestionManager::RetrieveQuestion() {
    // An easy one waits until a sequence is over.
    bool isSequence = IsInSequence() && !ListOf(*_lastAsked).empty();
    // The wish is used up even when no easy question is there, so a mistake at the primary one
    // given instead does not renew it.
    if (!isSequence) _justGotEasy = std::exchange(_nextIsEasy, false);
    auto& list = isSequence ? ListOf(*_lastAsked) : _justGotEasy && !_easyQuestions.empty() ? _easyQuestions : _primaryQuestions;
    std::optional<Question> next;
    while (!next && !list.empty()) {
        if (!_lastAsked || !(list.back() == *_lastAsked)) next = std::move(list.back());
        list.pop_back();
    }
    // Empty when an old question comes again, so its hasNext starts no sequence.
    _lastAsked = next;
    if (!next) {
        if (_askedQuestions.empty()) return {};
        next = std::move(_askedQuestions.front());
        _askedQuestions.pop_front();
    }
    _askedQuestions.push_back(*next);
    Preload();
    return next;
}

void QuestionManager::LeaveSequence() {
    // Skipped questions do not enter the asked queue, so they will not come again from there
    // either.
    while (IsInSequence() && !ListOf(*_lastAsked).empty()) {
        auto& list = ListOf(*_lastAsked);
        _lastAsked = std::move(list.back());
        list.pop_back();
    }
}

void QuestionManager::Preload() const {
    for (auto* list : {&_easyQuestions, &_primaryQuestions})
        if (!list->empty())
            Assets::QuestionAssetDownloader::GetDownloader()->PreloadAssets(
                list->back(), {}, [](const Engine::HttpReply& reply) { Engine::Log::Error("Unable to preload question: " + reply.error); });
}

}
