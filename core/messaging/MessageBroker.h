#pragma once
#include <deque>
#include <map>
#include <memory>
#include <string>
#include <vector>

#include "core/messaging/Message.h"
#include "core/updates/UpdateManager.h"

namespace Kelvex::Core::Messaging {

/// Whoever wants messages: a component or a plain object. Its end takes it off every list.
class ISubscriber {
public:
    virtual void Receive(const Message& message) = 0;

protected:
    ISubscriber() = default;
    ISubscriber(const ISubscriber&) = delete;
    virtual ~ISubscriber();
};

/// Hands messages from publishers to the subscribers of their type, once a frame and in the order in which
/// they were published. What is published during delivery is delivered in the same frame.
///
///     class Scores : public Component, public ISubscriber {
///         void OnEnabled() override { MessageBroker::Instance().SubscribeForMessage("Player Score Updated", *this); }
///         void OnDisabled() override { MessageBroker::Instance().UnsubscribeForMessage("Player Score Updated", *this); }
///         void Receive(const Message& message) override {
///             Show(dynamic_cast<const IntegerMessage&>(message).Payload);
///         }
///     };
///     MessageBroker::Instance().PublishMessage(IntegerMessage("Player Score Updated", 3));
///
/// An error in a subscriber ends that frame's delivery; the messages behind it come in the next frame.
class MessageBroker {
public:
    static MessageBroker& Instance();
    MessageBroker();
    ~MessageBroker();

    template <class M>
    void PublishMessage(M message) {
        Queue(std::make_shared<M>(std::move(message)));
    }
    void SubscribeForMessage(const std::string& messageType, ISubscriber& subscriber);
    void UnsubscribeForMessage(const std::string& messageType, ISubscriber& subscriber);

private:
    friend class ISubscriber;
    void Queue(std::shared_ptr<const Message> message) { _messageQueue.push_back(std::move(message)); }
    void Deliver();

    std::deque<std::shared_ptr<const Message>> _messageQueue;
    std::map<std::string, std::vector<ISubscriber*>> _subscriptions;
    Ref<UpdateManager> _updates;
};

}
