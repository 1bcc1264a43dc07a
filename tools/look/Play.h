#pragma once
#include <functional>
#include <string>

#include "tools/look/Child.h"

/// A play tells in short lines what a child does and sees:
///
///     # A child signs in
///     open the app
///     wait to see "Who is playing?"
///     type "sam" into "User name"
///     press "Go"
///     see "Hello Sam"
///     don't see "Sorry"
///     expect POST /api/user/sessions with {"login_type": "standard_login"}
///
/// The school can be told to misbehave before or between:
///
///     school fails GET /api/client_configuration with 500
///     school delays GET /api/feature_flags/guest_login by 5 seconds
///     school answers GET /api/v2/users/1 with {"name": "Sam"}
///     school changes GET /api/client_configuration with {"options": {"minimum_version": 99}}
///     school is itself again
///
/// Add "once" or "3 times" where it shall not last.
///
/// Friends play along, up to "friend 3", in apps of their own:
///
///     friend: open the app
///     friend: press "Ready"
///     friend: vanish
///
/// or without: then they do what is said, also what no honest app would.
///
///     a friend joins
///     the friend calls "Boost" (2, "go") on "Car 2"
///     the friend's line goes silent
///
/// Fingers and keys hold, pull and let go, with "with finger 2" also several; places count from the upper left corner,
/// as on a picture:
///
///     hold "Ball"
///     pull by 0, 100 in 0.5 seconds
///     let go
///     hold key Left
///     let key Left go
///
/// Lines that are indented belong to the one above; steps that plays share lie in plays/steps/:
///
///     do "sign in" with "sa12" and "apple"
///     repeat until see "Well done!"
///         tap at 640, 360
///
/// A first line "play lying and upright" has it played twice. An error in the log fails the play, unless a line before
/// it says so: expect the error "no such picture". All goes alike each time; "chance is 7" makes chance fall otherwise, and "it is 2026-12-24 10:30" sets the clock.
///
/// All lines: see `Lines` in Play.cpp.
class Play {
public:
    /// Runs a play; throws a PlayError that names the line.
    static void Run(const std::string& file, const std::string& pictureFolder);
    /// In the process of a friend's app: does the lines that concern it until the play ends.
    static void Follow(Leader& leader, const std::string& pictureFolder);
};
