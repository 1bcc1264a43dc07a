// What the app asks before anybody signs in: its configuration, texts, content and questions' media.
#include <filesystem>
#include <fstream>

#include "engine/random/Digest.h"
#include "school/School.h"

namespace School {

namespace {

std::optional<std::string> ReadFile(const std::filesystem::path& path) {
    // Binary, so that bundles arrive byte for byte. A file that cannot be opened gives nothing,
    // while an empty one gives an empty string, which File answers with 200.
    std::ifstream file(path, std::ios::binary);
    if (!file) return {};
    return std::string(std::istreambuf_iterator<char>(file), {});
}

/// A file by its plain name, or 404.
Answer File(const std::filesystem::path& folder, const std::string& name, const char* type) {
    // Escapes in the name are undone only after the path was split, so it may hold a slash here. A
    // slash or ".." would lead out of the folder.
    bool plain = !name.empty() && name != ".." && name.find('/') == name.npos;
    auto bytes = plain ? ReadFile(folder / name) : std::nullopt;
    return bytes ? Answer{200, *bytes, type} : Answer{404, ""};
}

/// The newest texts are those that the content's writers are working on.
std::string Texts() { return ReadFile("content/texts/Texts.csv").value_or("Key,en-GB\n"); }
// The name comes from the content, so each edit of the texts gives them a new name, and an app
// that compares names sees that it must fetch them again.
std::string TextsName() { return "texts-" + Engine::Sha256(Texts()).substr(0, 12) + ".csv"; }

}

ROUTE("GET", "/api/client_configuration", [](Visit& visit) {
    return visit.Reply({{"options",
                         {{"question_audio_assets", "https://content.kelvex.example/audio"},
                          {"question_image_assets", "https://content.kelvex.example/images"},
                          {"minimum_version", 1},
                          {"recommended_version", 1},
                          {"bulk_gift_threshold", 5},
                          {"sanction_game_questions", 20},
                          {"assessment_min_retries_before_skip", 3},
                          {"pet_reward_timeout_duration", 5},
                          {"age_verification_enabled", false},
                          {"age_verification_logging_enabled", false},
                          {"welsh_language_toggle", true},
                          {"guess_detection",
                           {{"response_time_threshold", 2500}, {"sample_size", 3}, {"accuracy_threshold", 0.5}}},
                          {"per_page_limits",
                           {{"coin_ledger", 10}, {"progress_events", 10}, {"past_activities", 10}}}}}});
})

ROUTE("GET", "/api/feature_flags/{name}", [](Visit& visit) {
    // Two flags are on for everybody; any other name, known or not, is answered as off.
    auto name = visit.Text("name");
    return visit.Reply({{"feature_name", name}, {"enabled_for_user", name == "guest_login" || name == "new_contests_page"}});
})

ROUTE("GET", "/verify", [](Visit&) { return Answer{200, "ok", "text/plain"}; })

ROUTE("GET", "/zentu/{environment}/latest_csv_filename", [](Visit&) {
    // The file is read at each request, so an edit shows without a restart. This route has one
    // more fixed part than the one below and so wins over it.
    return Answer{200, TextsName(), "text/plain"};
})
ROUTE("GET", "/zentu/{environment}/{file}", [](Visit& visit) {
    // Only the current name is served. If the texts change between the two requests, the old name
    // gives 404 and the app has to ask for the name again.
    return visit.Text("file") == TextsName() ? Answer{200, Texts(), "text/csv"} : Answer{404, ""};
})

ROUTE("GET", "/{platform}/Bundles/{file}", [](Visit& visit) {
    // The platform is not looked at: all get the same bundles, from the folder given to the
    // Server, whereas the texts are found from the working directory.
    return File(std::filesystem::path(visit.school->ContentFolder()) / "bundles", visit.Text("file"),
                "application/octet-stream");
})

}
