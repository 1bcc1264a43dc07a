#pragma once
#include "engine/describe/OrderedMap.h"

#include "engine/ui/Text.h"
#include "online/records/Activity.h"
#include "online/records/SubjectIconContainer.h"
#include "online/web/WebTransitioner.h"

namespace Kelvex::Vovez::LearningSummary {
using namespace Engine;

/// Practice of one of the four tables.
class TablesPanel : public Component {
public:
    void Show(const Activities::TablesActivity& activity);
    /// Opens the page that shows what is known already.
    void TransitionToProgress();

private:
    /// The sum may be missing.
    Ref<Text> _title, _description, _sum;
    Ref<GamesFramework::Manager::WebTransitioner> _webTransitioner;
    /// "multiplication" and so on.
    std::string _table;
    /// A sum that stands for each table.
    std::map<std::string, std::string> _sums;
    DESCRIBE(TablesPanel, (Component), _title, _description, _sum, _webTransitioner, _sums, TransitionToProgress)
};

/// For tasks of a kind that this version of the app does not know.
class FallbackActivityPanel : public Component {
public:
    void Show(const Activities::Activity& activity);

private:
    Ref<Text> _title, _description;
    DESCRIBE(FallbackActivityPanel, (Component), _title, _description)
};

/// The picture beside it stands for the subject of the task that the learner has chosen.
class TaskSubject : public Component {
public:
    void OnEnabled() override;

private:
    AssetRef<Core::SubjectIconContainer> icons;
    DESCRIBE(TaskSubject, (Component), icons)
};

}
