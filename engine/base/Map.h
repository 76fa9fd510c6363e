// Map: a hash map that is walked in the order in which its keys were added. What it holds stays in
// its place until it is erased, so references hold and a walk survives the erasing of others.
#pragma once

#include "engine/base/Errors.h"

#include <functional>
#include <initializer_list>
#include <list>
#include <string_view>
#include <unordered_set>
#include <utility>

namespace engine {

template <class K, class V>
class Map {
    using Items = std::list<std::pair<const K, V>>;

public:
    using value_type = std::pair<const K, V>;
    using iterator = typename Items::iterator;
    using const_iterator = typename Items::const_iterator;

    Map() = default;
    Map(std::initializer_list<value_type> items) {
        for (const auto& item : items)
            emplace(item.first, item.second);
    }
    Map(const Map& other) {
        for (const auto& item : other)
            emplace(item.first, item.second);
    }
    Map(Map&& other) noexcept { swap(other); }
    Map& operator=(Map other) noexcept {
        swap(other);
        return *this;
    }

    iterator begin() { return items_.begin(); }
    iterator end() { return items_.end(); }
    const_iterator begin() const { return items_.begin(); }
    const_iterator end() const { return items_.end(); }
    std::size_t size() const { return items_.size(); }
    bool empty() const { return items_.empty(); }

    template <class Q>
    iterator find(const Q& key) {
        auto found = index_.find(key);
        return found == index_.end() ? items_.end() : *found;
    }
    template <class Q>
    const_iterator find(const Q& key) const {
        auto found = index_.find(key);
        return found == index_.end() ? items_.end() : const_iterator(*found);
    }
    template <class Q>
    bool contains(const Q& key) const {
        return index_.contains(key);
    }
    // The value or nullptr: `if (auto* post = posts.Get(id))`.
    template <class Q>
    V* Get(const Q& key) {
        auto found = find(key);
        return found == end() ? nullptr : &found->second;
    }
    template <class Q>
    const V* Get(const Q& key) const {
        auto found = find(key);
        return found == end() ? nullptr : &found->second;
    }
    template <class Q>
    V& at(const Q& key) {
        if (V* value = Get(key))
            return *value;
        throw Error("the map has no such key");
    }
    template <class Q>
    const V& at(const Q& key) const {
        return const_cast<Map*>(this)->at(key);
    }

    V& operator[](const K& key) { return emplace(key).first->second; }

    // Keeps a value that is there already.
    template <class... Arguments>
    std::pair<iterator, bool> emplace(const K& key, Arguments&&... arguments) {
        if (auto found = find(key); found != end())
            return {found, false};
        items_.emplace_back(std::piecewise_construct, std::forward_as_tuple(key),
                            std::forward_as_tuple(std::forward<Arguments>(arguments)...));
        index_.insert(std::prev(items_.end()));
        return {std::prev(items_.end()), true};
    }

    template <class Q>
    std::size_t erase(const Q& key) {
        auto found = index_.find(key);
        if (found == index_.end())
            return 0;
        auto item = *found;
        index_.erase(found);
        items_.erase(item);
        return 1;
    }
    iterator erase(iterator item) {
        index_.erase(item);
        return items_.erase(item);
    }
    void clear() {
        index_.clear();
        items_.clear();
    }
    void swap(Map& other) noexcept {
        items_.swap(other.items_);
        index_.swap(other.index_);
    }

    // The same pairs in the same order.
    bool operator==(const Map& other) const { return items_ == other.items_; }

private:
    // Strings are looked up by anything that reads as one, without a copy.
    using Lookup = std::conditional_t<std::convertible_to<const K&, std::string_view>,
                                      std::string_view, const K&>;
    struct Hash {
        using is_transparent = void;
        std::size_t operator()(const iterator& item) const { return (*this)(item->first); }
        std::size_t operator()(Lookup key) const {
            return std::hash<std::remove_cvref_t<Lookup>>()(key);
        }
    };
    struct Equal {
        using is_transparent = void;
        bool operator()(const iterator& a, const iterator& b) const { return a->first == b->first; }
        bool operator()(Lookup a, const iterator& b) const { return a == b->first; }
        bool operator()(const iterator& a, Lookup b) const { return a->first == b; }
    };

    Items items_;
    std::unordered_set<iterator, Hash, Equal> index_;
};

} // namespace engine
