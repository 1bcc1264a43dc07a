#pragma once
#include <memory>
#include <string>
#include <vector>

#include "rooms/Lines.h"

namespace Rooms {

/// A player without an app, who can send anything: for tests and plays.
///
///     Friend ann(lines, "102@17");
///     ann.Join();
///     ann.Send(ToService::Say, Body().Rest("hello"));
///     lines.Pass(0.1);
///     EXPECT_EQ(ben.Heard(ToClient::Say).size(), 1u);
struct Friend {
    explicit Friend(Lines& l, const std::string& ticket = "1", const std::string& application = "game",
                    const std::string& region = "eu")
        : lines(l), line(l.Open()) {
        Send(ToService::Hello, Body().Number(1).Text(application).Text(region).Text(ticket));
    }

    void Send(ToService type, const Body& body = {}) { line->Send(Record(type, body)); }
    void Find(const Table& wanted = {}, std::uint32_t maximum = 4, const std::string& version = "1") {
        Send(ToService::Find, Body().Text(version).Number(maximum).Table({}).Table(wanted));
    }
    void Make(const Table& properties = {}, bool cleansUp = true, std::uint32_t maximum = 4,
              const std::string& version = "1") {
        Body make;
        make.Text(version).Number(maximum).Table({}).Table(properties).Number(std::uint32_t(properties.size()));
        for (auto& [key, value] : properties) make.Text(key);
        Send(ToService::Make, make.Byte(cleansUp));
    }
    /// Finds a room or makes one, and waits until inside.
    void Join(const Table& properties = {}) {
        Find(properties);
        lines.Pass(0.1);
        if (!Heard(ToClient::Refused).empty()) Make(properties);
        lines.Pass(0.1);
        Heard(ToClient::Joined);
    }

    /// What has come of this type since the last call for it.
    std::vector<std::string> Heard(ToClient type) {
        while (auto arrival = line->Take())
            for (Reader in(arrival->message); !in.AtEnd();) {
                auto [kind, body] = in.Record();
                heard.emplace_back(ToClient(kind), body.Rest());
                if (ToClient(kind) != ToClient::Joined) continue;
                Reader joined(heard.back().second);
                room = joined.Text();
                number = joined.Number();
            }
        std::vector<std::string> bodies;
        std::erase_if(heard, [&](auto& record) {
            if (record.first != type) return false;
            bodies.push_back(record.second);
            return true;
        });
        return bodies;
    }
    /// The cause with which the service sent this player away.
    std::string Cause() {
        auto said = Heard(ToClient::Bye);
        return said.empty() ? "" : std::string(Reader(said[0]).Text());
    }

    Lines& lines;
    std::unique_ptr<Line> line;
    std::string room;
    std::uint32_t number = 0;
    std::vector<std::pair<ToClient, std::string>> heard;
};

}
