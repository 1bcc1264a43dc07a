/*
 * Keeps the one extra row below the items in step with the paging. BeginPage claims the next page,
 * and TakePage or DropPage ends the wait. Meanwhile the row at index ItemCount() is added, redrawn
 * or removed through Change.
 */
#include "core/ui/lists/PagedList.h"

namespace Kelvex::ListViews {

bool PagedList::BeginPage() {
    if (_isWaiting) return false;
    SetWaiting(true);
    return true;
}

void PagedList::SetWaiting(bool waiting) {
    _isWaiting = waiting;
    if (_end != End::None) Change(ItemCount(), 1, 1);
}

void PagedList::SetEnd(End end) {
    if (_end != End::None) Change(ItemCount(), 1, 0);
    _end = end;
    if (_end != End::None) Change(ItemCount(), 0, 1);
}

void PagedList::TakePage(int added, int fullPage) {
    if (added > 0) Change(ItemCount() - added, 0, added);
    _isWaiting = false;
    // Asked before the counter moves, since the choice of the end below needs the old answer. A
    // later page without new items keeps its number; an empty first one still moves it to 2.
    bool isFirst = IsFirstPage();
    if (isFirst || added > 0) ++_nextPage;
    if (added > 0 && added >= fullPage) SetEnd(End::SeeMore);
    else if (showNoMoreEntriesOnEndOfList ? ItemCount() > 0 : !isFirst && added == 0) SetEnd(End::NoMoreEntries);
}

void PagedList::Restart() {
    _nextPage = 1;
    _isWaiting = false;
    _end = End::None;
    SetCount(0);
}

void PagedList::Fill(RowHolder& row) {
    if (row.Index() < ItemCount()) return FillItemAt(row);
    row.Object().Find<LastRow>()->Show(_end == End::SeeMore, _isWaiting);
}

void LastRow::Show(bool hasMore, bool isWaiting) {
    seeMoreDisplay->SetActive(hasMore);
    noMoreEntriesDisplay->SetActive(!hasMore);
    loadMoreButton->SetInteractable(!isWaiting);
}

void LastRow::OnLoadMoreButtonPressed() {
    if (auto list = Object().FindInParents<PagedList>()) list->onSeeMore();
}

REGISTER_TYPE(LastRow)

}
