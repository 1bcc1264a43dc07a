#pragma once
#include <string>

namespace Engine {

/// For components and data assets whose values must fit together. The packer asks each one that content describes:
///
///     class Storey : public Component, public IChecked {
///         std::string FindFault() const override { return height > 0 ? "" : "a storey needs a height"; }
class IChecked {
public:
    virtual ~IChecked() = default;
    /// What is wrong with it, or nothing.
    virtual std::string FindFault() const = 0;
};

}
