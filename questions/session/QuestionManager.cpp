#include "questions/session/QuestionManager.h"

#include "engine/log/Log.h"
#include "questions/media/QuestionAssetDownloader.h"

namespace Kelvex::Questions {

void QuestionManager::AddQuestions(const std::vector<Question>& batch) {
    // What is left of a running sequence goes on before the new batch.
    std::vector<Question> sequence;
    if (_lastAsked && _lastAsked->hasNext)
        while (!_primaryQuestions.empty()) {
            sequence.push_back(std::move(_primaryQuestions.back()));
            _primaryQuestions.pop_back();
            if (!sequence.back().hasNext) break;
        }
    for (auto question = batch.rbegin(); question != batch.rend(); ++question)
        (question->IsEasy() ? _easyQuestions : _primaryQuestions).push_back(*question);
    _primaryQuestions.insert(_primaryQuestions.end(), sequence.rbegin(), sequence.rend());
    Preload();
}

std::optional<Question> QuestionManager::RetrieveQuestion() {
    _justGotEasy = std::exchange(_nextIsEasy, false);
    auto& list = _justGotEasy && !_easyQuestions.empty() ? _easyQuestions : _primaryQuestions;
    std::optional<Question> next;
    while (!next && !list.empty()) {
        if (!_lastAsked || !(list.back() == *_lastAsked)) next = std::move(list.back());
        list.pop_back();
    }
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

void QuestionManager::Preload() const {
    for (auto* list : {&_easyQuestions, &_primaryQuestions})
        if (!list->empty())
            Assets::QuestionAssetDownloader::GetDownloader()->PreloadAssets(
                list->back(), {}, [](const Engine::HttpReply& reply) { Engine::Log::Error("Unable to preload question: " + reply.error); });
}

}
