/*
 * Turns a game's results into lines on the screen. DisplayGameResults lets the container asset
 * choose and order them, then copies a template for each and fills it with the element's icon and
 * label and the result's text. FindFault checks the rules that the asset has to keep.
 */
#include "framework/results/LocalGameResults.h"

#include "core/collections/EnumUtil.h"
#include "core/helpers/TransformExtensions.h"
#include "core/log/EditorDebug.h"
#include "framework/results/MainScoreHandler.h"

namespace Kelvex::GameResultsScreen {

using ::Common::EditorDebug::Log;

const ResultElement* LocalGameResultsContainer::Find(ResultType type) const {
    for (auto& element : resultElements)
        if (element.id == type) return &element;
    return nullptr;
}

std::vector<ResultData> LocalGameResultsContainer::InOrder(const std::vector<ResultData>& results) const {
    // Here nothing is left out, so results without an element get through and are only logged when
    // displayed.
    if (codeDictatesOrder) return results;
    std::vector<ResultData> ordered;
    // The elements lead: with MainScore before Distance, the results Distance, MainScore, Tricks
    // come out as MainScore, Distance. Tricks has no element and drops out; several results of one
    // type keep their reported order.
    for (auto& element : resultElements)
        for (auto& result : results)
            if (result.resultType == element.id) ordered.push_back(result);
    return ordered;
}

std::string LocalGameResultsContainer::FindFault() const {
    if (resultElements.empty()) return "No result elements specified for LocalGameResultsContainer " + name;
    if (!Find(ResultType::MainScore)) return "Result elements don't contain one for the main score for LocalGameResultsContainer " + name;
    if (!codeDictatesOrder && resultElements[0].id != ResultType::MainScore)
        return "Code doesn't dictate order, but the first element isn't the main score for LocalGameResultsContainer " + name;
    // Find returns the first element with an id, so a second one with the same id finds another
    // address than its own.
    for (auto& element : resultElements)
        if (Find(element.id) != &element) return "Result elements don't have unique Ids in LocalGameResultsContainer " + name;
    return "";
}

void LocalResultElementDisplay::Initialise(const ResultElement& element, const ResultData& data) {
    iconImage->SetSprite(element.icon);
    labelText->SetTerm(element.label.term);
    resultText->SetText(data.resultStr);
    if (data.resultType != ResultType::MainScore) return;
    // Only the line of the main score wakes its handler, which may sit on an inactive object
    // below.
    if (auto handler = Object().FindBelow<MainScoreHandler>(Also::Inactive)) handler->Active = true;
}

void LocalGameResultsScreen::DisplayGameResults(const std::vector<ResultData>& results) {
    // Lines of an earlier call go first, even when there is no container to make new ones.
    GamesFramework::Utils::TransformExtensions::DestroyChildren(*displayElementsParent);
    if (!container) return Log("No container is assigned to LocalGameResultsScreen.");
    for (auto& result : container->InOrder(results)) {
        if (auto* element = container->Find(result.resultType)) Copy(displayElementTemplate, displayElementsParent.Get()).Initialise(*element, result);
        else Log("No result element found for " + GamesFramework::Utils::EnumUtil::NameOf(result.resultType) + " in " + container->name + " ResultElements");
    }
}

REGISTER_TYPE(ResultElement)
REGISTER_TYPE(LocalGameResultsContainer)
REGISTER_TYPE(LocalResultElementDisplay)
REGISTER_TYPE(LocalGameResultsScreen)

}
