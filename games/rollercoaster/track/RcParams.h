#pragma once
#include <vector>

#include "engine/maths/Maths.h"

/// What all sections of the track have in common; lengths are in metres, angles in degrees.
namespace Kelvex::Games::RollerCoaster::RcParams {
using namespace Engine;

/// Of a straight.
constexpr float SideLength = 60;
/// The height that a section loses.
constexpr float FallDistance = 30;
/// Points of a quarter circle.
constexpr int CornerSections = 314;
constexpr int SamplesPerMeter = 20;
constexpr int CornerRadius = 10;
/// Where the track changes by more than this, the rail gets another cross-section.
constexpr float MaxVSteepness = 3, MaxHSteepness = 3, MaxTwist = 3, MaxSectionLength = 2;

/// Falls softly from `height` to 0 while `part` goes from 0 to 1.
float SmoothDrop(float part, float height);
/// A point of the corner that most sections have, from above.
Vec2 CornerSection(int i);
/// How far the track leans in a corner, and in the links between sections.
float CornerRotation(int i);
float LinkRotation(int i, int count);
/// Each value becomes the mean of its hundred neighbours.
std::vector<float> SmoothData(const std::vector<float>& data);

}
