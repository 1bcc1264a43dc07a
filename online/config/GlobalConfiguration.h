#pragma once
#include <string>

#include "online/config/ClientConfiguration.h"

namespace Kelvex::GamesFramework::App {

/// Where the app talks to, and the tuning values that the learning server hands out at start.
///
///     GlobalConfiguration::Now().BaseUrl + "/api/avatar"
class GlobalConfiguration {
public:
    /// The one configuration of the process; it starts with the production site.
    static GlobalConfiguration& Now();
    GlobalConfiguration();

    /// Scheme and host of the web site, and what follows from them.
    std::string BaseUrl, BaseDomain, SkillsServerBaseUrl, ProgressionBaseUrl;
    std::string QuestionImageAssets, QuestionAudioAssets;

    // Wishes of a developer's launch link
    bool UseWebViewDebugMode = false;
    std::string LoadArbitrarySceneWithName, LoadArbitraryGameWithName;

    // From the client configuration
    int SpamResponseTimeThreshold = 2500;
    int SpamSampleSize = 3;
    float SpamAccuracyThreshold = 0.5f;
    bool ConfigurationLoaded = false;
    int BulkGiftThreshold = 5;
    int SanctionGameQuestions = 0;
    int AssessmentMinRetriesBeforeSkip = 0;
    float PetRewardMessageTimeoutDuration = 0;
    bool WelshLanguageToggle = false;
    bool AgeVerificationEnabled = false;
    bool AgeVerificationLoggingEnabled = true;
    ::Synchronisation::PerPageLimits PerPageLimits;

    /// Moves the app to another site; a text that is no address changes nothing.
    void SetBaseUrl(const std::string& siteAddress);
    void LoadConfiguration(const ::Synchronisation::ClientConfiguration& configuration);

    // Pages and paths of the site
    std::string CityPageUrl() const { return BaseUrl + "/city"; }
    std::string LogoutPageUrl() const { return BaseUrl + "/user/sign_out"; }
    std::string FamilyPageUrl() const { return BaseUrl + "/parent-dashboard/in-app-setup"; }
    std::string PetsPageUrl() const { return BaseUrl + "/city/pets"; }
    std::string TablesPageUrl() const { return BaseUrl + "/city/tables"; }
    std::string PastActivitiesUrl() const { return BaseUrl + "/api/past_activities"; }
    std::string PastContestUrl() const { return BaseUrl + "/api/student/contest?id="; }
    /// {0} is the assessment's id, {1} the user's.
    std::string PastAssessmentQuestionsUrlFormat() const {
        return BaseUrl + "/api/assessments/{0}/corrections?user_id={1}";
    }
    bool IsProdUrl() const;
    bool IsTestUrl() const;
};

}
