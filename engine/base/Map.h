// Map: a hash map that is walked in the order in which its keys were added. What it holds stays in
// its place until it is erased, so references hold and a walk survives the erasing of others.
#pragma once

#include "engine/base/Errors.h"

#include <cstddef>
#include <functional>
#include <initializer_list>
#include <iterator>
#include <string_view>
#include <type_traits>
#include <utility>

namespace engine {

// What maps of all kinds share, compiled once: the order of their items, and where each is found.
class MapBase {
public:
    std::size_t size() const { return size_; }
    bool empty() const { return size_ == 0; }

protected:
    struct Link {
        Link* before = this; // in the order of the map
        Link* after = this;
        Link* next = nullptr; // in the same bucket
        std::size_t hash = 0;
    };

    MapBase() = default;
    ~MapBase() { delete[] buckets_; }
    MapBase(const MapBase&) = delete;
    MapBase& operator=(const MapBase&) = delete;

    // The first item that may have a key of this hash; the others follow by `next`.
    Link* FirstOf(std::size_t hash) const { return buckets_ ? BucketOf(hash) : nullptr; }
    void Add(Link* item, std::size_t hash);
    void Remove(Link* item);
    void Swap(MapBase& other) noexcept;

    Link ends_; // before the first and after the last

private:
    // Spread, since the hash of a number is the number, and that of a pointer ends in zeros.
    Link*& BucketOf(std::size_t hash) const {
        return buckets_[(hash * 0x9E3779B97F4A7C15ull >> 32) & (bucketCount_ - 1)];
    }
    void Grow();
    Link** buckets_ = nullptr;
    std::size_t bucketCount_ = 0; // a power of two
    std::size_t size_ = 0;
};

template <class K, class V>
struct MapItem {
    const K first;
    V second;
};

template <class K, class V>
class Map : public MapBase {
    struct Item : Link {
        template <class... Arguments>
        explicit Item(const K& key, Arguments&&... arguments)
            : pair{key, V(std::forward<Arguments>(arguments)...)} {}
        MapItem<K, V> pair;
    };

    template <class Pair>
    class Iterator {
    public:
        using iterator_category = std::bidirectional_iterator_tag;
        using value_type = MapItem<K, V>;
        using difference_type = std::ptrdiff_t;
        using pointer = Pair*;
        using reference = Pair&;

        Iterator() = default;
        operator Iterator<const Pair>() const { return Iterator<const Pair>(link_); }
        Pair& operator*() const { return static_cast<Item*>(link_)->pair; }
        Pair* operator->() const { return &**this; }
        Iterator& operator++() {
            link_ = link_->after;
            return *this;
        }
        Iterator& operator--() {
            link_ = link_->before;
            return *this;
        }
        Iterator operator++(int) { return Iterator(std::exchange(link_, link_->after)); }
        Iterator operator--(int) { return Iterator(std::exchange(link_, link_->before)); }
        bool operator==(const Iterator&) const = default;

    private:
        friend class Map;
        template <class>
        friend class Iterator;
        explicit Iterator(Link* link) : link_(link) {}
        Link* link_ = nullptr;
    };

public:
    using value_type = MapItem<K, V>;
    using iterator = Iterator<value_type>;
    using const_iterator = Iterator<const value_type>;

    Map() = default;
    Map(std::initializer_list<value_type> items) {
        for (const auto& item : items)
            emplace(item.first, item.second);
    }
    Map(const Map& other) : MapBase() {
        for (const auto& item : other)
            emplace(item.first, item.second);
    }
    Map(Map&& other) noexcept { swap(other); }
    Map& operator=(Map other) noexcept {
        swap(other);
        return *this;
    }
    ~Map() { clear(); }

    iterator begin() { return iterator(ends_.after); }
    iterator end() { return iterator(&ends_); }
    const_iterator begin() const { return const_iterator(ends_.after); }
    const_iterator end() const { return const_iterator(const_cast<Link*>(&ends_)); }

    template <class Q>
    iterator find(const Q& key) {
        Item* item = Find(key);
        return item ? iterator(item) : end();
    }
    template <class Q>
    const_iterator find(const Q& key) const {
        return const_cast<Map*>(this)->find(key);
    }
    template <class Q>
    bool contains(const Q& key) const {
        return Find(key) != nullptr;
    }
    // The value or nullptr: `if (auto* post = posts.Get(id))`.
    template <class Q>
    V* Get(const Q& key) {
        Item* item = Find(key);
        return item ? &item->pair.second : nullptr;
    }
    template <class Q>
    const V* Get(const Q& key) const {
        return const_cast<Map*>(this)->Get(key);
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
        if (Item* item = Find(key))
            return {iterator(item), false};
        auto* item = new Item(key, std::forward<Arguments>(arguments)...);
        Add(item, HashOf(item->pair.first));
        return {iterator(item), true};
    }

    template <class Q>
    std::size_t erase(const Q& key) {
        Item* item = Find(key);
        if (item)
            erase(iterator(item));
        return item ? 1 : 0;
    }
    iterator erase(iterator item) {
        iterator next(item.link_->after);
        Remove(item.link_);
        delete static_cast<Item*>(item.link_);
        return next;
    }
    void clear() {
        while (!empty())
            erase(begin());
    }
    void swap(Map& other) noexcept { Swap(other); }

    // The same pairs in the same order.
    bool operator==(const Map& other) const {
        auto same = other.begin();
        for (const auto& [key, value] : *this) {
            if (same == other.end() || !(key == same->first) || !(value == same->second))
                return false;
            ++same;
        }
        return same == other.end();
    }

private:
    // Strings are looked up by anything that reads as one, without a copy.
    using Lookup = std::conditional_t<std::convertible_to<const K&, std::string_view>,
                                      std::string_view, const K&>;
    static std::size_t HashOf(Lookup key) { return std::hash<std::remove_cvref_t<Lookup>>()(key); }
    Item* Find(Lookup key) const {
        const std::size_t hash = HashOf(key);
        for (Link* link = FirstOf(hash); link; link = link->next)
            if (link->hash == hash && static_cast<Item*>(link)->pair.first == key)
                return static_cast<Item*>(link);
        return nullptr;
    }
};

} // namespace engine
