#pragma once
#include "core/messaging/MessageBroker.h"

/// Counts how often a message is published, for as long as it stands:
///
///     Ear ear("Basketball 10x Streak");
class Ear : public Kelvex::Core::Messaging::ISubscriber {
public:
    explicit Ear(std::string message) : _message(std::move(message)) {
        Kelvex::Core::Messaging::MessageBroker::Instance().SubscribeForMessage(_message, *this);
    }
    ~Ear() override { Kelvex::Core::Messaging::MessageBroker::Instance().UnsubscribeForMessage(_message, *this); }
    void Receive(const Kelvex::Core::Messaging::Message&) override { ++heard; }
    int heard = 0;

private:
    std::string _message;
};
