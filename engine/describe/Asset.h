#pragma once
#include <boost/describe.hpp>
#include <memory>
#include <string>

namespace Engine {

/// Something that content provides and many share: a picture, a sound, a mesh, a data asset. It never
/// changes, and lives as long as somebody holds it, whatever bundle it came from.
class Asset {
public:
    virtual ~Asset() = default;
    std::string name;
};

template <class T>
using AssetRef = std::shared_ptr<const T>;

/// An asset made of described fields, written by designers:
///
///     class GameMetadata : public DataAsset { ... DESCRIBE(GameMetadata, (), gameId, sceneName) };
class DataAsset : public Asset {
    BOOST_DESCRIBE_CLASS(DataAsset, (), (), (), ())
};

}
