/*
 * Fills images with pictures that the scene's AvatarThumbnailsRig draws. A portrait chooses the
 * signed-in user's model or a preset, may put things on it, and asks with itself as the requester;
 * the picture comes back through ShowSprite. A sheet only makes the cells and sets their fields,
 * and each cell's portrait does its own asking.
 */
#include "avatars/portraits/AvatarPortrait.h"

#include "avatars/catalogue/AvatarAssetBundleLoader.h"
#include "engine/maths/Colours.h"
#include "online/api/WebAPI.h"
#include "online/records/AvatarDefaultModels.h"
#include "online/user/User.h"

namespace Kelvex::Avatar3D {

using namespace Engine;

void AvatarPortrait::OnStarted() {
    auto image = Object().Find<Image>();
    // Unseen until ShowSprite has a picture; it stays so when there is no rig or nobody is signed
    // in.
    image->SetOpacity(0);
    auto rig = AvatarThumbnailsRig::OfScene();
    auto user = ::Common::User::Current();
    if (!rig || (own && !user)) return;
    AvatarThumbnailsRig::OnPicture show{this, &AvatarPortrait::ShowSprite};
    if (own && user->AvatarModel) return rig->GetPortrait(user->AvatarModel, user->Id, show, this);
    if (own) {
        // It may still be on its way since the sign-in, or there is none.
        auto draw = [this, show, id = user->Id](const std::optional<AvatarModel>& model) {
            if (auto current = AvatarThumbnailsRig::OfScene()) current->GetPortrait(model, id, show, this);
        };
        // A failure draws with no model, and GetPortrait then takes the preset for the user's id.
        return ::Synchronisation::WebAPI::Get3DAvatar(
            {this, [draw](const AvatarModelAndVersion& answer) { draw(answer.avatar_data); }},
            {this, [draw](int, const std::string&, const std::string&) { draw({}); }});
    }
    auto model = AvatarDefaultModels::ReturnRandomAvatarModelPreset(seed);
    auto catalogue = AvatarAssetBundleLoader::Instance()->Collection;
    auto asset = catalogue ? catalogue->GetItem(wears) : nullptr;
    if (sits && model) model->EnforceWheelchair();
    if (!model || !asset) return rig->GetPortrait(model, seed, show, this);
    // The asset comes last, so it replaces the other thing where both are of one category.
    for (auto& worn : {catalogue->GetItem(with), asset}) {
        if (!worn) continue;
        // What has no colour of its own takes the skin's.
        auto colour = [&](std::size_t i) {
            // With one default colour, slot 0 gets that and slot 1 the skin's. The preset
            // therefore needs a Skin feature with at least one colour.
            return i < worn->defaultColours.size() ? ToHex(worn->defaultColours[i]) : (*model->features)["Skin"].colours[0];
        };
        (*model->features)[NameOf(worn->category)] = {worn->name, {colour(0), colour(1)}};
    }
    // The category only chooses the camera's place here: Outfits stands for the full body.
    rig->GetThumbnail({*model, fullBody ? AvatarItemCategory::Outfits : asset->category, show, this, false, false, asset});
}

void AvatarPortrait::ShowSprite(AssetRef<Sprite> sprite) {
    auto image = Object().Find<Image>();
    image->SetSprite(sprite);
    image->SetOpacity(1);
}

void AvatarSheet::OnStarted() {
    auto catalogue = AvatarAssetBundleLoader::Instance()->Collection;
    if (!catalogue) return;
    int child = seed;
    for (auto& other : catalogue->GetItemsFromCategory(with))
        for (auto category : categories)
            for (auto& item : catalogue->GetItemsFromCategory(category)) {
                auto& cell = SceneObject::Create(item->name, &Object());
                auto& portrait = cell.Add<AvatarPortrait>();
                Rectangle::Of(cell)->SetSize(cellSize);
                // Has to happen before the portrait's OnStarted, which reads these fields once.
                // The seed goes up with each cell: from 3 they show presets 3, 4, 5 and so on.
                portrait.wears = item->name, portrait.seed = child++, portrait.sits = sits, portrait.fullBody = fullBody;
                if (with != AvatarItemCategory::Skin) portrait.with = other->name;
            }
}

REGISTER_TYPE(AvatarPortrait)
REGISTER_TYPE(AvatarSheet)

}
