#pragma once
#include <set>
#include <span>

#include "core/ui/lists/LongList.h"
#include "engine/ui/Button.h"

namespace Kelvex::ListViews {

/// A long list that comes page by page, one page at a time. Below its last row it offers more, or tells that this is all.
///
///     class Ledger : public PagedListOf<Payment> {                  // a Payment has an `id`
///     protected:
///         void FillItem(RowHolder& row, const Payment& payment) override { row.Object().Find<PaymentRow>()->Show(payment); }
///     private:
///         DESCRIBE(Ledger, (PagedList))
///     };
///
///     - {use: ui/LongList, Ledger: {row: PaymentRow, lastRow: ui/LastRow, onSeeMore: Purse.GetPage}}
///
///     void Purse::GetPage() {                                       // at first, after a failure, and by "See more"
///         if (ledger->BeginPage()) WebAPI::GetPayments({this, &Purse::Show}, {this, &Purse::Fail}, ledger->NextPage());
///     }
///     void Purse::Show(const std::vector<Payment>& page) { ledger->AddPage(page, 10); }
///     void Purse::Fail(int, const std::string&) { ledger->DropPage(); }
class PagedList : public LongList {
public:
    /// What the list ends with: a copy of this template, which has a `LastRow`.
    Ref<SceneObject> lastRow;
    /// Whether a short page is followed by the word that this is all. A page that brings nothing new always is.
    bool showNoMoreEntriesOnEndOfList = true;
    /// More is wanted.
    Event<> onSeeMore;

    /// The page to fetch next; they count from 1.
    int NextPage() const { return _nextPage; }
    bool IsFirstPage() const { return _nextPage == 1; }
    /// Whether a page may be fetched now: false while another one is on its way.
    bool BeginPage();
    /// The page did not come, or can't be shown: it is still the next one.
    void DropPage() { SetWaiting(false); }

protected:
    enum class End { None, SeeMore, NoMoreEntries };
    virtual int ItemCount() const = 0;
    virtual void FillItemAt(RowHolder& row) = 0;
    void SetEnd(End end);
    /// So many of the last items are new.
    void TakePage(int added, int fullPage);
    /// There are no items any more.
    void Restart();

    void Fill(RowHolder& row) override;
    const SceneObject& TemplateFor(int index) const override { return index < ItemCount() ? *row : *lastRow; }

private:
    void SetWaiting(bool waiting);
    int _nextPage = 1;
    bool _isWaiting = false;
    End _end = End::None;
    DESCRIBE(PagedList, (LongList), lastRow, showNoMoreEntriesOnEndOfList, onSeeMore)
};

template <class T>
class PagedListOf : public PagedList {
public:
    /// For changing what is not seen of them; `Refresh` shows the rest.
    std::span<T> Items() { return _items; }
    std::span<const T> Items() const { return _items; }

    /// Shows a page that has come, but for items that are there already. One with less than `fullPage` others is the last.
    void AddPage(const std::vector<T>& page, int fullPage) {
        SetEnd(End::None);
        auto before = _items.size();
        for (auto& item : page)
            if (_ids.insert(item.id).second) _items.push_back(item);
        TakePage(int(_items.size() - before), fullPage);
    }

    /// Begins with the first page again.
    void Clear() {
        _items.clear();
        _ids.clear();
        Restart();
    }

protected:
    virtual void FillItem(RowHolder& row, const T& item) = 0;

private:
    int ItemCount() const override { return int(_items.size()); }
    void FillItemAt(RowHolder& row) override { FillItem(row, _items[std::size_t(row.Index())]); }
    std::vector<T> _items;
    std::set<std::int64_t> _ids;
};

/// Below the last item of a paged list: a button for more, or the word that this is all.
class LastRow : public Component {
public:
    void Show(bool hasMore, bool isWaiting);
    void OnLoadMoreButtonPressed();

private:
    Ref<SceneObject> seeMoreDisplay, noMoreEntriesDisplay;
    Ref<Button> loadMoreButton;
    DESCRIBE(LastRow, (Component), seeMoreDisplay, noMoreEntriesDisplay, loadMoreButton, OnLoadMoreButtonPressed)
};

}
