#pragma once
#include <string>
#include <vector>

namespace Engine {

/// For data assets that look up texts by a name of their own, which no field names. The packer fails when one is missing:
///
///     class GameMetadata : public DataAsset, public INeedsTexts {
///         std::vector<std::string> NeededTexts() const override { return {"GameDisplayNames/" + GameId}; }
class INeedsTexts {
public:
    virtual ~INeedsTexts() = default;
    virtual std::vector<std::string> NeededTexts() const = 0;
};

}
