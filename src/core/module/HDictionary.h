// HDictionary: a map whose pairs also have positions. A removal closes the gap; the next pair that
// is added takes the place that was freed last.
#pragma once

#include <optional>
#include <unordered_map>

// Keeps pairs in slots and finds them by key through a hash map from key to slot. A removal
// empties its slot and remembers it in a stack of free slots, which the next addition pops.
// Positions count the taken slots only; while there are gaps they go through a list that is built
// on demand and dropped by each addition or removal. The ValueTypeFor part stores, reads and
// copies a dictionary through those positions, so the result has the same order without the gaps.
template <class K, class V>
class HDictionary {
public:
    int Count() const { return int(places_.size()); }

    void Add(const K& key, V value) { // throws when the key is there
        if (!TryAdd(key, std::move(value)))
            throw Error("the dictionary has this key already");
    }
    void AddOrReplace(const K& key, V value) {
        if (V* present = Find(key))
            *present = std::move(value);
        else
            Place(key, std::move(value));
    }
    bool TryAdd(const K& key, V value) {
        if (ContainsKey(key))
            return false;
        Place(key, std::move(value));
        return true;
    }
    // Only the slot of this key is emptied and the others stay where they are, so no entry of
    // places_ has to be corrected. With a, b, c in slots 0, 1, 2, removing a leaves b at position
    // 0 and c at position 1.
    bool Remove(const K& key) {
        auto found = places_.find(key);
        if (found == places_.end())
            return false;
        pairs_[found->second].reset();
        free_.push_back(found->second);
        // Erasing by iterator matters: key may refer into the pair that was just reset, so it must
        // not be read again here.
        places_.erase(found);
        order_.clear();
        return true;
    }
    void Clear() { *this = {}; }

    bool ContainsKey(const K& key) const { return places_.contains(key); }
    V& operator[](const K& key) { // throws when the key is missing; AddOrReplace stores
        if (V* value = Find(key))
            return *value;
        throw Error("the dictionary has no such key");
    }
    const V& operator[](const K& key) const { return const_cast<HDictionary&>(*this)[key]; }
    // Returns a copy. A missing key looks the same as a stored V(), so use Find or ContainsKey
    // where the difference counts.
    V getDataByKey(const K& key) const { // an empty value when the key is missing
        const V* value = Find(key);
        return value ? *value : V();
    }
    // Null when the key is missing. The pointer leads into pairs_, so adding a key may move the
    // pair away from it and removing this key ends it.
    V* Find(const K& key) {
        auto found = places_.find(key);
        return found == places_.end() ? nullptr : &pairs_[found->second]->second;
    }
    const V* Find(const K& key) const { return const_cast<HDictionary&>(*this).Find(key); }

    const K& getKeyByIndex(int index) const { return At(index).first; } // both throw outside
    const V& getDataByIndex(int index) const { return At(index).second; }
    V& getDataByIndex(int index) {
        return const_cast<V&>(std::as_const(*this).getDataByIndex(index));
    }

    // In the order of their positions. Copies, so the dictionary may change while one is walked.
    std::vector<K> m_base_key() const {
        std::vector<K> keys;
        for (int i = 0; i < Count(); ++i)
            keys.push_back(getKeyByIndex(i));
        return keys;
    }
    std::vector<V> m_base_TValue() const {
        std::vector<V> values;
        for (int i = 0; i < Count(); ++i)
            values.push_back(getDataByIndex(i));
        return values;
    }

private:
    using Pair = std::pair<K, V>;

    // The key must not be present: the callers check first. With a, b, c added and then a and b
    // removed, free_ holds 0, 1; a new d takes slot 1, so it comes before c.
    void Place(const K& key, V value) {
        std::size_t place = free_.empty() ? pairs_.size() : free_.back();
        if (free_.empty())
            pairs_.emplace_back();
        else
            free_.pop_back();
        pairs_[place].emplace(key, std::move(value));
        places_.emplace(key, place);
        order_.clear();
    }
    const Pair& At(int index) const {
        if (index < 0 || index >= Count())
            throw Error(Format("the dictionary has no pair {0}", index));
        // Without gaps a position is the slot itself, and order_ is not needed.
        if (free_.empty())
            return *pairs_[index];
        // An empty order_ means not built yet. It can't mean an empty dictionary, because the
        // range check above has already thrown for that.
        if (order_.empty())
            for (std::size_t i = 0; i < pairs_.size(); ++i)
                if (pairs_[i])
                    order_.push_back(i);
        return *pairs_[order_[index]];
    }

    // A slot without a value is a gap, and its number is then in free_.
    std::vector<std::optional<Pair>> pairs_;
    // Used as a stack: the slot freed last is at the back and is filled first.
    std::vector<std::size_t> free_;
    std::unordered_map<K, std::size_t> places_;
    mutable std::vector<std::size_t> order_; // the taken places, once someone asks for positions
};

// Stored as {"m_base_key": [...], "m_base_TValue": [...], "Count": n}.
template <class K, class V>
struct engine::ValueTypeFor<HDictionary<K, V>> {
    class Value final : public TypedValue<ValueType, HDictionary<K, V>> {
        using Dictionary = HDictionary<K, V>;
        Json Write(const void* value) const override {
            auto& dictionary = *static_cast<const Dictionary*>(value);
            auto keys = dictionary.m_base_key();
            auto values = dictionary.m_base_TValue();
            return Json::Object({{"m_base_key", ValueTypeOf<std::vector<K>>().Write(&keys)},
                                 {"m_base_TValue", ValueTypeOf<std::vector<V>>().Write(&values)},
                                 {"Count", dictionary.Count()}});
        }
        // Works on locals and assigns at the end, so a failed read leaves the target as it was.
        // Lists of unequal length fail; the stored Count is not looked at.
        bool Read(void* value, const Json& json) const override {
            std::vector<K> keys;
            std::vector<V> values;
            if (!ValueTypeOf<std::vector<K>>().Read(&keys, json["m_base_key"]) ||
                !ValueTypeOf<std::vector<V>>().Read(&values, json["m_base_TValue"]) ||
                keys.size() != values.size())
                return false;
            Dictionary dictionary;
            // When a key comes twice in the list, TryAdd keeps its first value and drops the later
            // one.
            for (std::size_t i = 0; i < keys.size(); ++i)
                dictionary.TryAdd(keys[i], values[i]);
            *static_cast<Dictionary*>(value) = std::move(dictionary);
            return true;
        }
        // Each value goes through the Copy of its own value type rather than plain assignment. The
        // target is replaced only once the copy is complete.
        void Copy(void* to, const void* from) const override {
            Dictionary copy;
            auto& source = *static_cast<const Dictionary*>(from);
            for (int i = 0; i < source.Count(); ++i) {
                V value;
                ValueTypeOf<V>().Copy(&value, &source.getDataByIndex(i));
                copy.Add(source.getKeyByIndex(i), std::move(value));
            }
            *static_cast<Dictionary*>(to) = std::move(copy);
        }
    };
    static const ValueType& Instance() {
        static const Value value;
        return value;
    }
};
