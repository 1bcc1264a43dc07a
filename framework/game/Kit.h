#pragma once
#include "core/audio/SimpleMixerSource.h"
#include "core/clock/CountdownClock.h"
#include "core/collections/RandomExtension.h"
#include "core/effects/ComboNotice.h"
#include "core/effects/MotionEffects.h"
#include "core/effects/ObjectMover.h"
#include "core/effects/ObjectShaker.h"
#include "core/helpers/TransformExtensions.h"
#include "core/log/EditorDebug.h"
#include "core/messaging/MessageBroker.h"
#include "core/motion/ObjectMotions.h"
#include "core/progress/ProgressBar.h"
#include "core/text/SafeString.h"
#include "core/timer/Timer.h"
#include "engine/animation/Animate.h"
#include "engine/animation/Animator.h"
#include "engine/drawing/Renderer.h"
#include "engine/maths/Numbers.h"
#include "engine/maths/Vectors.h"
#include "engine/object/World.h"
#include "engine/random/Random.h"
#include "engine/routines/Routine.h"
#include "engine/sound/AudioSource.h"
#include "engine/time/Time.h"
#include "engine/ui/Text.h"
#include "framework/exit/MayPlay.h"
#include "framework/game/Game.h"
#include "framework/game/TimeLimit.h"
#include "framework/together/PlayerColours.h"

/// All that most games use, by its name alone. A game begins with this header and its own namespace:
///
///     #include "framework/game/Kit.h"
///
///     namespace Kelvex::Games::Butterflies {
///     using namespace Engine;
///
///     class ButterflyGame : public Common::Game {
///         Timer _timer;
///         Ref<PingPongMover> _net;
///         ...
///         Shuffle(_flowers);
///         _label->SetText(SafeString::Format(_format, _caught));
///     };
namespace Kelvex::Games {

using Common::Answer, Common::ResultData, Common::ResultType;
using Common::ITimer, Common::Timer, Common::TimeLimit;
using GamesFramework::MayPlay;
using Core::Messaging::ISubscriber, Core::Messaging::Message, Core::Messaging::MessageBroker;
namespace SafeString = ::Utils::SafeString;
namespace EditorDebug = ::Common::EditorDebug;

// Chance
using GamesFramework::Utils::RandomExtension::RandomItem, GamesFramework::Utils::RandomExtension::Shuffle;

// What moves things
using ::Common::Components::PingPongMover;
using GamesFramework::Utils::ObjectBouncer, GamesFramework::Utils::ObjectChaser, GamesFramework::Utils::ObjectPanner, GamesFramework::Utils::ObjectPulser;
using Kelvex::Common::Effects::ObjectMover, Kelvex::Common::Utilities::ObjectShaker;
using GamesFramework::Utils::TransformExtensions::DestroyChildren;

// What tells how it goes
using Kelvex::Audio::SimpleMixerSource;
using Kelvex::Common::Effects::ComboNotice;
using Kelvex::Common::UI::CountdownClock;
using Loading::ProgressBar;

}
