/*
 * Queues messages and once a frame hands each to the subscribers of its exact type. Publishing
 * only appends to the queue; Deliver, registered with the update manager, empties it. Subscribers
 * are held as plain pointers, which is why their destructor takes them off the lists.
 */
#include "core/messaging/MessageBroker.h"

#include "engine/base/ProcessWide.h"

namespace Kelvex::Core::Messaging {

namespace {
ProcessWide<MessageBroker> instance;

bool Contains(const std::vector<ISubscriber*>& subscribers, ISubscriber* subscriber) {
    return std::find(subscribers.begin(), subscribers.end(), subscriber) != subscribers.end();
}
}

ISubscriber::~ISubscriber() {
    // With no broker in use there is no list to leave.
    if (!instance.InUse()) return;
    for (auto& [type, subscribers] : instance->_subscriptions) std::erase(subscribers, this);
}

MessageBroker& MessageBroker::Instance() { return *instance; }

MessageBroker::MessageBroker() : _updates(UpdateManager::Instance()) {
    _updates->RegisterForUpdate({this, &MessageBroker::Deliver});
}

MessageBroker::~MessageBroker() {
    if (_updates) _updates->UnregisterForUpdate({this, &MessageBroker::Deliver});
}

void MessageBroker::SubscribeForMessage(const std::string& messageType, ISubscriber& subscriber) {
    auto& subscribers = _subscriptions[messageType];
    // Subscribing again changes nothing, so one message arrives once and one unsubscription is
    // enough.
    if (!Contains(subscribers, &subscriber)) subscribers.push_back(&subscriber);
}

void MessageBroker::UnsubscribeForMessage(const std::string& messageType, ISubscriber& subscriber) {
    auto found = _subscriptions.find(messageType);
    if (found != _subscriptions.end()) std::erase(found->second, &subscriber);
}

void MessageBroker::Deliver() {
    while (!_messageQueue.empty()) {
        auto message = std::move(_messageQueue.front());
        // Taken off before delivery, so that a message whose subscriber throws is not repeated in
        // the next frame.
        _messageQueue.pop_front();
        // Stays valid when a subscriber adds a new type while receiving, since inserting into a
        // map moves no other entry.
        auto found = _subscriptions.find(message->MessageType);
        if (found == _subscriptions.end()) continue;
        // A copy, because a subscriber may leave while it receives; who has left gets nothing more.
        for (auto* subscriber : std::vector(found->second))
            if (Contains(found->second, subscriber)) subscriber->Receive(*message);
    }
}

}
