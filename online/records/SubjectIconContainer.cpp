/*
 * Finds a subject's icon through a map that is built from the list on first use.
 */
#include "online/records/SubjectIconContainer.h"

namespace Kelvex::Core {

const std::map<Subject, SubjectMapping>& SubjectIconContainer::CategoryIconsDictionary() const {
    // Once filled, the map no longer follows changes to the list. Of two entries for one subject
    // the later wins.
    if (_categoryIconsDictionary.empty())
        for (auto& mapping : categoryIcons) _categoryIconsDictionary[mapping.subject] = mapping;
    return _categoryIconsDictionary;
}

AssetRef<Sprite> SubjectIconContainer::GetIconForSubject(Subject subject) const {
    auto found = CategoryIconsDictionary().find(subject);
    if (found != _categoryIconsDictionary.end()) return found->second.icon;
    return categoryIcons.empty() ? nullptr : categoryIcons.front().icon;
}

REGISTER_TYPE(SubjectMapping)
REGISTER_TYPE(SubjectIconContainer)

}
