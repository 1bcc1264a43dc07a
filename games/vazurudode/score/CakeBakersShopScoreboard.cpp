/*
 * Writes the version text once, on creation: the panel's own string, " :: " and the build's
 * version name.
 */
#include "games/vazurudode/score/CakeBakersShopScoreboard.h"

#include "core/build/BuildData.h"

namespace Kelvex::Games::VazuRudode {

REGISTER_TYPE(CakeBakersShopScoreboard)
REGISTER_TYPE(VersionPanel)

void VersionPanel::OnCreated() { m_VersionText->SetText(m_HarcodeVersion + " :: " + BuildData::Current().VersionName); }

}
