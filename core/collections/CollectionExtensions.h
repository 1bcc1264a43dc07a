#pragma once
#include <algorithm>
#include <iterator>
#include <set>
#include <stdexcept>
#include <vector>

/// Small operations on lists of any kind.
namespace Kelvex::GamesFramework::Utils {

namespace CollectionExtensions {

template <class Sequence>
bool IsNullOrEmpty(const Sequence& sequence) {
    return std::begin(sequence) == std::end(sequence);
}
template <class Sequence>
bool IsNullOrEmpty(const Sequence* sequence) {
    return !sequence || IsNullOrEmpty(*sequence);
}

}

namespace ListExtension {

/// Takes the element at an index out of the list. Throws for an index outside it.
template <class T>
T PopAt(std::vector<T>& list, int index) {
    T taken = std::move(list.at(index));
    list.erase(list.begin() + index);
    return taken;
}

}

namespace TransformExtensions {

template <class Sequence, class T>
bool ArrayContains(const Sequence& array, const T& item) {
    return std::find(std::begin(array), std::end(array), item) != std::end(array);
}

}

namespace IEnumerableExtensions {

/// Walks a sequence and passes over elements whose key came before; see `DistinctBy`.
template <class Sequence, class KeySelector>
class Distinct {
    using Inner = decltype(std::begin(std::declval<const Sequence&>()));
    using Key = std::decay_t<std::invoke_result_t<const KeySelector&, decltype(*std::declval<Inner>())>>;

public:
    Distinct(const Sequence& source, KeySelector key) : _source(&source), _key(std::move(key)) {}

    struct End {};
    class Iterator {
    public:
        explicit Iterator(const Distinct& of) : _of(&of), _at(std::begin(*of._source)) { SkipSeen(); }
        decltype(auto) operator*() const { return *_at; }
        Iterator& operator++() {
            ++_at;
            SkipSeen();
            return *this;
        }
        bool operator==(End) const { return _at == std::end(*_of->_source); }

    private:
        void SkipSeen() {
            while (*this != End() && !_seen.insert(_of->_key(*_at)).second) ++_at;
        }
        const Distinct* _of;
        Inner _at;
        std::set<Key> _seen;
    };
    Iterator begin() const { return Iterator(*this); }
    End end() const { return {}; }

private:
    const Sequence* _source;
    KeySelector _key;
};

/// The elements whose key has not come before, found while walking; each walk starts anew. The source must
/// outlive the result.
///
///     for (auto& game : IEnumerableExtensions::DistinctBy(games, [](auto& g) { return g.id; })) ...
template <class Sequence, class KeySelector>
Distinct<Sequence, KeySelector> DistinctBy(const Sequence& source, KeySelector key) {
    return {source, std::move(key)};
}
template <class Sequence, class KeySelector>
void DistinctBy(const Sequence&& source, KeySelector key) = delete;

}

}
