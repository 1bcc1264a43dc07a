/*
 * Dresses a shopper from the JSON in the scene and has PlacedAvatar show her.
 */
#include "games/zevuro/shop/Granny.h"

#include "engine/log/Log.h"
#include "online/records/AvatarDefaultModels.h"

namespace Kelvex::Games::ZeVuro {

using Avatar3D::AvatarModel;

void Granny::OnStarted() {
    auto placed = Object().Find<Avatar3D::PlacedAvatar>();
    placed->machine = _animatorController;
    // Added before Show, so that it hears of this very placing.
    placed->onPlaced.Add({this, [placed] {
                              if (!placed->Avatar()) Log::Error("[Granny] AvatarAssetBundleLoader.Collection is null.");
                          }});
    AvatarModel model;
    try {
        KindOf<AvatarModel>().Read(Json::parse(_grannyModelJson), &model, Reader{});
    } catch (const std::exception& error) {
        Log::Error(std::string("Exception loading granny: ") + error.what());
    }
    // Broken JSON leaves the model without features, and so does JSON that has none. Then a random
    // preset is taken, or an empty model if there is no preset.
    if (!model.features) model = Avatar3D::AvatarDefaultModels::ReturnRandomAvatarModelPreset().value_or(AvatarModel());
    placed->Show(model);
}

REGISTER_TYPE(Granny)

}
