/*
 * Packs what games say to each other into bytes, field by field. Readers must take the fields in
 * the same order, so a change here needs the same change there.
 */
#include "engine/network/GameRecords.h"

namespace Engine::Network {

using Rooms::Body;

std::string CallRecord(std::uint32_t view, std::string_view operation, const Values& values) {
    Body call;
    call.Byte(std::uint8_t(Said::Call)).Number(view).Text(operation).Number(std::uint32_t(values.size()));
    for (auto& value : values) call.Text(ToBytes(value));
    return call.bytes;
}

std::string MessageRecord(std::uint8_t code, const Values& values) {
    return Body().Byte(std::uint8_t(Said::Message)).Byte(code).Rest(ToBytes(values)).bytes;
}

std::string StreamRecord(std::uint32_t view, double sent, const std::vector<Values>& components) {
    Body stream;
    // Unlike the values of a call, the components go without a count.
    stream.Byte(std::uint8_t(Said::Stream)).Number(view).Real(sent);
    for (auto& values : components) stream.Text(ToBytes(values));
    return stream.bytes;
}

std::string MadeRecord(std::string_view name, Vec3 position, Quat rotation, const Values& values) {
    Body made;
    made.Text(name);
    // w comes last here, whereas Quat's constructor takes it first.
    for (float part : {position.x, position.y, position.z, rotation.x, rotation.y, rotation.z, rotation.w})
        made.Single(part);
    // Without a Said byte, unlike the other three records.
    return made.Byte(0).Rest(ToBytes(values)).bytes;
}

}
