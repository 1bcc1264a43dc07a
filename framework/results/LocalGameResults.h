#pragma once
#include "engine/describe/IChecked.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "framework/game/ResultData.h"

namespace Kelvex::GameResultsScreen {
using namespace Engine;

/// How one kind of result looks.
struct ResultElement {
    AssetRef<Sprite> icon;
    LocalisedText label;
    ResultType id = ResultType::Unassigned;
    DESCRIBE(ResultElement, (), icon, label, id)
};

/// Which results a game shows, and in which order.
class LocalGameResultsContainer : public DataAsset, public IChecked {
public:
    const ResultElement* Find(ResultType type) const;
    /// The results that are shown, in their order.
    std::vector<ResultData> InOrder(const std::vector<ResultData>& results) const;
    std::string FindFault() const override;

private:
    /// As the game reports them; otherwise as they stand here.
    bool codeDictatesOrder = false;
    std::vector<ResultElement> resultElements;
    DESCRIBE(LocalGameResultsContainer, (), codeDictatesOrder, resultElements)
};

class LocalResultElementDisplay : public Component {
public:
    void Initialise(const ResultElement& element, const ResultData& data);

private:
    Ref<Image> iconImage;
    Ref<Text> labelText, resultText;
    DESCRIBE(LocalResultElementDisplay, (Component), iconImage, labelText, resultText)
};

/// How a game went, line by line.
class LocalGameResultsScreen : public Component {
public:
    void DisplayGameResults(const std::vector<ResultData>& results);

private:
    AssetRef<LocalGameResultsContainer> container;
    Ref<SceneObject> displayElementsParent;
    Ref<LocalResultElementDisplay> displayElementTemplate;
    DESCRIBE(LocalGameResultsScreen, (Component), container, displayElementsParent, displayElementTemplate)
};

}
