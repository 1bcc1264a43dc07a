#pragma once
#include <map>
#include <optional>
#include <string>
#include <vector>

#include "engine/describe/OrderedMap.h"
#include "engine/describe/Type.h"
#include "online/records/AvatarRecords.h"

namespace Common {

/// The animal ranks, from the first to the last. A rank code is one of these names as text.
enum class Rank {
    brown_rat, chimpanzee, narwhal, harpy_eagle, polar_bear, indian_elephant, okapi, blue_whale,
    clouded_leopard, orangutan, cockatoo, tamarin, tapir, proboscis_monkey, giant_otter, manatee, dhole,
    mahogany_glider, giant_panda, loris, orinoco_crocodile, lears_macaw, mountain_gorilla, sumatran_tiger,
    pygmy_sloth, capuchin, condor, tree_kangaroo, javan_rhino, golden_frog, baiji
};
DESCRIBE_ENUM(Rank, brown_rat, chimpanzee, narwhal, harpy_eagle, polar_bear, indian_elephant, okapi, blue_whale,
              clouded_leopard, orangutan, cockatoo, tamarin, tapir, proboscis_monkey, giant_otter, manatee, dhole,
              mahogany_glider, giant_panda, loris, orinoco_crocodile, lears_macaw, mountain_gorilla, sumatran_tiger,
              pygmy_sloth, capuchin, condor, tree_kangaroo, javan_rhino, golden_frog, baiji)

}

namespace Synchronisation::Requests {

/// The account of a learner, teacher, parent or guest.
struct WebUser {
    int id = 0;
    std::string user_type;
    std::string name;
    int coins_needed_for_next_rank = 0;
    int organisation_id = 0;
    std::string multiplayer_region_code;
    std::string rank;
    /// The e-mail address still needs confirming.
    bool confirmation_required = false;
    std::string sign_up_source;
    /// What others enter to send a friend request.
    std::string friend_code;
    bool has_school = false;
    bool has_family = false;
    int content_level = 0;
    std::string creation_date;
    bool super_user = false;
    DESCRIBE(WebUser, (), id, user_type, name, coins_needed_for_next_rank, organisation_id, multiplayer_region_code,
             rank, confirmation_required, sign_up_source, friend_code, has_school, has_family, content_level,
             creation_date, super_user)
};

struct UserRank {
    std::string rank;
    std::string rank_name;
    int total_coins = 0;
    int next_rank_target = 0;

    /// Throws for a code that is no rank's name.
    Common::Rank Rank() const;
    DESCRIBE(UserRank, (), rank, rank_name, total_coins, next_rank_target)
};

/// When the user's diagnostic test was completed.
struct DiagnosticTestCompletion {
    std::optional<std::string> completion_date;
    DESCRIBE(DiagnosticTestCompletion, (), completion_date)
};

struct Features {
    /// None before it; usage records tell it as the server did.
    std::optional<DiagnosticTestCompletion> diagnostic_test;
    bool fluency_adaptivity = false;
    DESCRIBE(Features, (), diagnostic_test, fluency_adaptivity)
};

struct Settings {
    /// Questions are read aloud without being asked.
    bool autoplay_read_aloud = false;
    bool left_handed = false;
    DESCRIBE(Settings, (), autoplay_read_aloud, left_handed)
};

/// What the hub's profile panel shows; numbers come as the server formats them.
struct ProfileResponse {
    bool is_a_teacher = false;
    std::string organisation_name, year_group, first_name, screen_name;
    std::string rank, rank_name;
    int rank_position = 0;
    std::string mood, favourite_game;
    std::string coins_to_spend, coins_earned, coins_to_next_rank;
    float percent_to_next_rank = 0;
    bool student_join_requests_accessible = false;
    DESCRIBE(ProfileResponse, (), is_a_teacher, organisation_name, year_group, first_name, screen_name, rank,
             rank_name, rank_position, mood, favourite_game, coins_to_spend, coins_earned, coins_to_next_rank,
             percent_to_next_rank, student_join_requests_accessible)
};

/// What a parent needs to help a child sign in.
struct ChildCredentials {
    std::string first_name, last_name, username, plain_text_password, animal_rank;
    DESCRIBE(ChildCredentials, (), first_name, last_name, username, plain_text_password, animal_rank)
};

struct FamilyCredentials {
    std::vector<ChildCredentials> children;
    DESCRIBE(FamilyCredentials, (), children)
};

}

namespace Synchronisation {

/// The coins that the user can spend now.
struct CoinsResponse {
    int coins = 0;
    DESCRIBE(CoinsResponse, (), coins)
};

/// What other players see of somebody.
struct PlayerDetails {
    std::string screen_name;
    std::string rank_code;
    std::optional<Kelvex::Avatar3D::AvatarModel> avatar;

    /// In the current language; empty without a rank or a translation.
    std::string RankDisplayName() const;
    DESCRIBE(PlayerDetails, (), screen_name, rank_code, avatar)
};

struct PlayerDetailsWrapper {
    PlayerDetails player_details;
    DESCRIBE(PlayerDetailsWrapper, (), player_details)
};

/// A machine-readable error code, such as "validation_failed".
struct ErrorResponse {
    std::string error;
    DESCRIBE(ErrorResponse, (), error)
};

/// Why a password was refused.
struct PasswordErrorReason {
    std::vector<std::string> password;
    DESCRIBE(PasswordErrorReason, (), password)
};

struct PasswordErrorResponse {
    std::string error;
    PasswordErrorReason reason;
    DESCRIBE(PasswordErrorResponse, (), error, reason)
};

}

namespace Kelvex::Core {

/// The server's tuning for the signed-in user.
struct UserData {
    float localisation_version = 0;
    /// Multiplayer sends a second; 0 or less leaves the present rate.
    int pun_send_rate = 0;
    std::map<std::string, bool> feature_flags;
    DESCRIBE(UserData, (), localisation_version, pun_send_rate, feature_flags)
};

/// One feature flag, asked for before anybody signs in.
struct FeatureFlagResponse {
    std::string feature_name;
    bool enabled_for_user = false;
    DESCRIBE(FeatureFlagResponse, (), feature_name, enabled_for_user)
};

}
