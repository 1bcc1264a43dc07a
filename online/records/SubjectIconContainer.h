#pragma once
#include <map>
#include <vector>

#include "engine/drawing/Sprite.h"
#include "online/records/GameRecords.h"

namespace Kelvex::Core {
using namespace Engine;
using GamesFramework::Manager::Subject;

struct SubjectMapping {
    Subject subject = Subject::MATHS;
    AssetRef<Sprite> icon;
    DESCRIBE(SubjectMapping, (), subject, icon)
};

/// The pictures that stand for maths, spelling and English.
class SubjectIconContainer : public DataAsset {
public:
    std::vector<SubjectMapping> categoryIcons;

    const std::map<Subject, SubjectMapping>& CategoryIconsDictionary() const;
    /// For a subject without an icon the first one; none when there are none at all.
    AssetRef<Sprite> GetIconForSubject(Subject subject) const;

private:
    mutable std::map<Subject, SubjectMapping> _categoryIconsDictionary;
    DESCRIBE(SubjectIconContainer, (), categoryIcons)
};

}
