#pragma once
#include "engine/ui/Text.h"
#include "hub/shell/VovezDrawerSlider.h"
#include "online/records/Activity.h"

namespace Kelvex::Vovez {

class LearningSummaryController;
class PastWorkTaskListItem;
class TaskListItem;

/// The drawer with everything there is to do, a card each. The last card leads to what was done earlier.
class TaskListController : public Component {
public:
    void Open() { _drawerSlider->Open(); }
    /// It is the current one from now on.
    void SelectActivity(std::shared_ptr<Activities::Activity> activity);
    void ShowPastActivities();
    /// Nothing, when the cards are there.
    void Load();

    void OnCreated() override { Load(); }

private:
    void Show(const std::vector<std::shared_ptr<Activities::Activity>>& activities);
    void ShowFailure(int code, const std::string& message);
    void Tilt(SceneObject& card, int index) const;

    Ref<LearningSummaryController> _learningSummaryController;
    Ref<VovezDrawerSlider> _drawerSlider;
    Ref<SceneObject> _loadingSpinner, _taskListContent;
    Ref<TaskListItem> _taskListItemTemplate;
    Ref<PastWorkTaskListItem> _pastWorkTaskListItemTemplate;
    /// In degrees; the cards take them in turn.
    std::vector<float> _itemRotations;
    DESCRIBE(TaskListController, (Component), _learningSummaryController, _drawerSlider, _loadingSpinner, _taskListContent,
             _taskListItemTemplate, _pastWorkTaskListItemTemplate, _itemRotations, Open, ShowPastActivities,
             Load)
};

/// One task's card. A task that this version of the app does not know is locked and leads to the app's store page.
class TaskListItem : public Component {
public:
    void Initialise(std::shared_ptr<Activities::Activity> activity, TaskListController& controller);
    void InitialiseUnsupported(std::shared_ptr<Activities::Activity> activity, TaskListController& controller);
    void OnClick();

private:
    void SetUp(std::shared_ptr<Activities::Activity> activity, TaskListController& controller, bool supported);

    Ref<Text> _titleText, _detailsText;
    Ref<Image> _subjectIcon;
    AssetRef<Sprite> _mathsIcon, _spellingIcon, _englishIcon;
    Ref<SceneObject> _lockIcon;
    Ref<DropShadow> _shadow;
    Vec2 _enabledShadowSize{0, -8}, _disabledShadowSize{0, -2};
    Ref<Graphic> _background;
    Colour _enabledBackgroundColour, _disabledBackgroundColour;
    LocalisedText _unsupportedTitle{"Vovez/Tasks_ListItem_Unsupported_Header"};
    LocalisedText _unsupportedDetails{"Vovez/Tasks_ListItem_Unsupported_Description"};

    bool _supported = false;
    std::shared_ptr<Activities::Activity> _activity;
    Ref<TaskListController> _controller;
    DESCRIBE(TaskListItem, (Component), _titleText, _detailsText, _subjectIcon, _mathsIcon, _spellingIcon, _englishIcon, _lockIcon, _shadow,
             _enabledShadowSize, _disabledShadowSize, _background, _enabledBackgroundColour, _disabledBackgroundColour, _unsupportedTitle,
             _unsupportedDetails, OnClick)
};

/// The card that leads to what was done earlier.
class PastWorkTaskListItem : public Component {
public:
    void Initialise(TaskListController& controller) { _controller = controller; }
    void ShowPastActivities();

private:
    Ref<TaskListController> _controller;
    DESCRIBE(PastWorkTaskListItem, (Component), ShowPastActivities)
};

}
