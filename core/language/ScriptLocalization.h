/*
 * Gives each listed text a function of its own, so that a misspelt name fails to compile instead
 * of coming back empty. The macro builds function and key from the same two words, and Text looks
 * the key up on each call. LocalisationTest reads this header as plain text to collect the keys,
 * so the layout of the TERM lines matters as well as their meaning.
 */
#pragma once
#include <string>

/// The texts that code uses by name, in the current language; empty when the table lacks one.
///
///     ScriptLocalization::Buttons::Okay()
namespace ScriptLocalization {

/// The text of "Group/Term".
std::string Text(const char* key);

// A line TERM(Buttons, Okay) becomes a function Okay that returns Text("Buttons/Okay"), the pieces
// being joined at compile time. Each use has to start its line and keep one space after the comma,
// or the test's pattern passes it over. A term cannot itself be called Text, as it would hide the
// function called here.
#define TERM(Group, Name) \
    inline std::string Name() { return Text(#Group "/" #Name); }

namespace AnimalRanks {
// GetLocalizedRankName reaches the same term when it is given the code "brown_rat", as it adds the
// group and "__name" itself.
TERM(AnimalRanks, brown_rat__name)
}

namespace Assessment {
// The functions take no arguments, so places such as {0} come back unfilled and are the caller's
// to fill.
TERM(Assessment, QuestionsLeftInstruction_HasProgress_Format)
TERM(Assessment, QuestionsLeftInstruction_NoProgress_Format)
TERM(Assessment, QuestionsRemainingDescription_HasProgress_Format)
TERM(Assessment, QuestionsRemainingDescription_NoProgress_Format)
}

namespace Buttons {
// The result is a string in the language of the moment; after a switch it has to be asked for
// again.
TERM(Buttons, Continue)
TERM(Buttons, Okay)
TERM(Buttons, Quit)
TERM(Buttons, Reload)
TERM(Buttons, Retry)
TERM(Buttons, Skip)
TERM(Buttons, Play)
}

namespace CoinLedger {
// The spelling here is the key's, so renaming a function also asks the table for another term.
TERM(CoinLedger, parent_reward_generic)
TERM(CoinLedger, teacher_reward_generic)
TERM(CoinLedger, generic_balance_reduction)
TERM(CoinLedger, generic_balance_increase)
}

namespace Common {
// Coin and Coins are two fixed terms and the caller picks one. ReturnQuantityMutatedNoun chooses
// by number, but from another group.
TERM(Common, Coin)
TERM(Common, Coins)
TERM(Common, Question)
TERM(Common, Questions)
TERM(Common, DidNotFinish_Multiplayer)
TERM(Common, DidNotFinish_SinglePlayer)
TERM(Common, Click)
TERM(Common, Tap)
TERM(Common, SubjectDisplayName_spelling)
TERM(Common, SubjectDisplayName_maths)
TERM(Common, SubjectDisplayName_english)
TERM(Common, MysteryItem)
TERM(Common, NullSenderName)
TERM(Common, Start)
TERM(Common, Done)
TERM(Common, Due)
TERM(Common, Ends)
TERM(Common, Player)
TERM(Common, Garden)
TERM(Common, House)
TERM(Common, Challenger)
TERM(Common, Scores)
TERM(Common, You)
TERM(Common, Winner)
TERM(Common, Player_Format)
}

namespace Errors {
// There is no fallback message here as in LocalizedMessage: a term missing from the table gives an
// empty error text.
TERM(Errors, ParentSignUpScreen_CaptchaFailed_Message)
TERM(Errors, ParentSignUpScreen_DefaultCase_Message)
TERM(Errors, ParentSignUpScreen_EmailAlreadyRegistered_Message)
TERM(Errors, ParentSignUpScreen_EmailError_Message)
TERM(Errors, ParentSignUpScreen_InvalidEmailAddress_Message)
TERM(Errors, ParentSignUpScreen_PasswordsMustMatch_Message)
TERM(Errors, ParentSignUpScreen_PrivacyPolicy_Message)
TERM(Errors, ParentSignUpScreen_TermsOfUse_Message)
TERM(Errors, ParentSignUpScreen_ValidationFailed_MessageNotNull_MessageFormat)
TERM(Errors, ParentSignUpScreen_ValidationFailed_MessageNull_Message)
TERM(Errors, LoginScreen_OnError_CannotResolveDestinationHost_Message)
TERM(Errors, LoginScreen_OnError_CredentialsWrong_Message)
TERM(Errors, LoginScreen_OnError_SchoolCodeDoesNotExist_Message)
TERM(Errors, LoginScreen_OnError_SchoolCodeOrCredentialsWrong_Message)
TERM(Errors, LoginScreen_PleaseEnterPassword_Message)
TERM(Errors, LoginScreen_PleaseEnterSchoolCode_Message)
TERM(Errors, LoginScreen_PleaseEnterUsernameOrEmail_Message)
TERM(Errors, LoginPresetsScreen_MaximumAmountOfUsersForDevice_Message)
TERM(Errors, EmailConfirmationPanel_PleaseConfirmEmail_Message)
TERM(Errors, QuestionPreviewManager_ErrorGettingQuestionPreview_MessageFormat)
TERM(Errors, ShopPreview_CannotSellUnownedItem_Message)
TERM(Errors, ShopPreview_CannotSellUnpurchasedItem_Message)
TERM(Errors, ShopPreview_OnConfirmGift_403Case_Message)
TERM(Errors, ShopPreview_OnConfirmGift_DefaultCase_Message)
TERM(Errors, FriendsController_DisplayErrorPopup_Generic_Message)
TERM(Errors, FriendsController_OnFriendSelected_DefaultCase_Message)
TERM(Errors, FriendsController_OnFriendSelected_NoFriendship_MessageFormat)
TERM(Errors, AvatarEditor_OnError_Message)
TERM(Errors, AvatarShop_OnConfirmGift_403Case_Message)
TERM(Errors, AvatarShop_OnConfirmGift_DefaultCase_Message)
TERM(Errors, AvatarShop_OnPurchaseError_Message)
TERM(Errors, NobodyCanTell_Message)
TERM(Errors, WebAPI_SubmitItemAction_NeedsReload_MessageFormat)
TERM(Errors, WebAPI_SubmitItemAction_NoAnswer_MessageFormat)
TERM(Errors, SpaceStorageService_NoNetwork_Message)
TERM(Errors, SpaceStorageService_GetSpacesError_Message)
TERM(Errors, SendFriendRequestConfirmationPopup_GenericError_Message)
TERM(Errors, InventoryManager_GetInventoryItemsError_Message)
TERM(Errors, LoginScreen_OnError_TooManyTries_Message)
TERM(Errors, ErrorScreen_Message)
TERM(Errors, ErrorCode_Format)
}

namespace Friends {
// A new line needs a filled row in the table for en-GB, en-US and cy, or LocalisationTest fails.
TERM(Friends, SendFriendRequestConfirmation_MessageFormat)
}

namespace GameLaunchScreen {
TERM(GameLaunchScreen, ScopeDisplay_School)
TERM(GameLaunchScreen, ScopeDisplay_World)
TERM(GameLaunchScreen, ScopeDisplay_Robot)
TERM(GameLaunchScreen, ScopeDisplay_SinglePlayer)
TERM(GameLaunchScreen, ScopeDisplay_NotTimed)
TERM(GameLaunchScreen, ScopeDisplay_Timed)
}

namespace Games {
// The 1 belongs to the name. A number known only at run time cannot be put in this way; its key is
// built as text, as AddOrdinal does.
TERM(Games, Combo_Format_1)
TERM(Games, junkpile3D_ItemsLeft_Format)
TERM(Games, zevuro_Checkout)
TERM(Games, junkpile3D_ItemLeft)
}

namespace Garden {
// Common has a function Garden too; it asks for "Common/Garden" and does not clash, as it lies in
// its own namespace.
TERM(Garden, FallbackGifteeName)
}

namespace Loading {
TERM(Loading, AvatarLoader_LoadingText_Gifting)
TERM(Loading, GardenLoader_LoadingText_Gifting)
}

namespace Minigolf {
TERM(Minigolf, Popup_HoleIn_Four)
TERM(Minigolf, Popup_HoleIn_One)
TERM(Minigolf, Popup_HoleIn_Three)
TERM(Minigolf, Popup_HoleIn_Two)
}

namespace Vovez {
// The group is given twice, as namespace and as argument, and the compiler does not compare them:
// a line with another group would still compile here and fetch that group's term.
TERM(Vovez, EmailConfirmation_NoEmail)
TERM(Vovez, EmailConfirmation_WithEmail)
TERM(Vovez, ActivityEnded_Challenge_QuestionsAttempted_NoCoinsEarned)
TERM(Vovez, ActivityEnded_Challenge_QuestionsAttempted_RewardFormat)
TERM(Vovez, PhaseSkillMessage_Revise_Phase)
TERM(Vovez, PhaseSkillMessage_Focus_Phase)
TERM(Vovez, PhaseSkillMessage_Uniform_Spelling_SkillDescription)
TERM(Vovez, PhaseSkillMessage_Uniform_Phase)
TERM(Vovez, PhaseSkillMessage_Uniform_Default_SkillDescription)
TERM(Vovez, ActivityTargetReached_RewardFormat)
TERM(Vovez, Contest_ProgressArea_Milestone_Bonus)
TERM(Vovez, Contest_ProgressArea_Milestone_Megabonus)
TERM(Vovez, PhaseSkillMessage_Intervention_Phase)
TERM(Vovez, ActivityProgressionStatus_SkillDescriptionFormat_Focus)
TERM(Vovez, ActivityProgressionStatus_SkillDescriptionFormat_Intervention)
TERM(Vovez, ActivityProgressionStatus_SkillDescription_Diagnostic)
TERM(Vovez, ActivityProgressionStatus_SkillDescription_Revise)
TERM(Vovez, FallbackTraining_Label)
TERM(Vovez, FallbackTraining_DescriptionFormat)
TERM(Vovez, FallbackTraining_TitleFormat)
TERM(Vovez, ActivityProgressionStatus_SkillPretext_Revise)
TERM(Vovez, Competition_HasTeams_Format)
TERM(Vovez, ChallengeActivity_CompletedFormat)
TERM(Vovez, Contest_ContestEnded)
TERM(Vovez, Contest_ContestEnding_Format)
TERM(Vovez, DashboardButton_Your)
TERM(Vovez, DashboardButton_Teacher)
TERM(Vovez, DashboardButton_Student)
TERM(Vovez, DashboardButton_Parent)
TERM(Vovez, DashboardButton_Guest)
TERM(Vovez, Competition_Deadline_Format)
TERM(Vovez, Contest_ResultText_Format)
TERM(Vovez, Activity_TaskBarDescription_Format)
}

namespace Parents {
TERM(Parents, FamilyManagementScreen_Username)
TERM(Parents, FamilyManagementScreen_Password)
}

namespace Progress {
TERM(Progress, PastActivity_Type_Contest)
TERM(Progress, PastActivity_Type_Competition)
TERM(Progress, PastActivity_Type_Challenge)
TERM(Progress, PastActivity_Type_Assessment)
}

namespace Utils {
// One and several are separate terms, DateTime_AnHourAgo and DateTime_HoursAgo_Format, so the
// caller has to tell them apart before asking.
TERM(Utils, DateTime_AnHourAgo)
TERM(Utils, DateTime_DaysAgo_Format)
TERM(Utils, DateTime_HoursAgo_Format)
TERM(Utils, DateTime_JustNow)
TERM(Utils, DateTime_MinutesAgo_Format)
TERM(Utils, DateTime_OneYearAgo)
TERM(Utils, DateTime_YearsAgo_Format)
TERM(Utils, DateTime_Yesterday)
TERM(Utils, PrettyDeadline_DaysToGo_Format)
TERM(Utils, PrettyDeadline_HoursToGo_Format)
TERM(Utils, PrettyDeadline_MinutesToGo_Format)
TERM(Utils, PrettyDeadline_OneDayToGo)
TERM(Utils, PrettyDeadline_OneHourToGo)
TERM(Utils, PrettyDeadline_OneMinuteToGo)
}

#undef TERM

}
