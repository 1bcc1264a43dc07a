#pragma once
#include "engine/describe/Type.h"
#include "engine/events/Event.h"

namespace Common::Components {
using namespace Engine;

/// Beats time for the whole app, so that many things share one timer. A scene that uses the beats has one ticker;
/// listeners take themselves off when they are switched off.
///
///     Ticker::OnTickAction_050().Add({this, &Lamp::Blink});
class Ticker : public Component {
public:
    /// In game seconds.
    static constexpr float TickTime_025 = 0.25f, TickTime_050 = 0.5f, TickTime_075 = 0.75f, TickTime_100 = 1;
    static Event<>& OnTickAction_025();
    static Event<>& OnTickAction_050();
    static Event<>& OnTickAction_075();
    static Event<>& OnTickAction_100();

    void OnFrame() override;

private:
    float _tickerTimer_025 = 0, _tickerTimer_050 = 0, _tickerTimer_075 = 0, _tickerTimer_100 = 0;
    DESCRIBE(Ticker, (Component))
};

}
