/*
 * Owns the items behind a LongList and tells it of every change made through these methods. Each
 * one alters the vector first and notifies the list afterwards, so a row filled from then on reads
 * the new items. The list is held by a plain pointer and must outlive this object's changes.
 */
#pragma once
#include <vector>

#include "core/ui/lists/LongList.h"

namespace Kelvex::ListViews {

/// The items that a long list shows. Whatever changes here shows at once, and the list glides on undisturbed.
template <class T>
class ItemList {
public:
    explicit ItemList(LongList& shownBy) : _list(&shownBy) {}
    // A copy would report to the same list, whose count could then no longer match both.
    ItemList(const ItemList&) = delete;

    int Count() const { return int(_items.size()); }
    bool IsEmpty() const { return _items.empty(); }
    const T& operator[](int index) const { return _items.at(std::size_t(index)); }
    const T& Last() const { return _items.back(); }
    auto begin() const { return _items.begin(); }
    auto end() const { return _items.end(); }

    /// Other items altogether.
    void Reset(std::vector<T> items) {
        _items = std::move(items);
        _list->SetCount(Count());
    }
    void Insert(int at, std::vector<T> items) {
        _items.insert(_items.begin() + at, std::make_move_iterator(items.begin()), std::make_move_iterator(items.end()));
        // Moving the elements out leaves the vector's length intact, so it still counts them.
        _list->Change(at, 0, int(items.size()));
    }
    void Append(std::vector<T> items) { Insert(Count(), std::move(items)); }
    void Remove(int at, int count = 1) {
        _items.erase(_items.begin() + at, _items.begin() + at + count);
        _list->Change(at, count, 0);
    }
    void Replace(int at, T item) {
        _items.at(std::size_t(at)) = std::move(item);
        // One for one: the item's row is freed and filled anew, while the others keep theirs.
        _list->Change(at, 1, 1);
    }

private:
    LongList* _list;
    std::vector<T> _items;
};

}
