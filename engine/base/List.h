// List: a vector that can be unset, as a record's lists can. Unset, it reads as empty but is
// stored and sent as null. Outside records, std::vector does.
#pragma once

#include <algorithm>
#include <initializer_list>
#include <vector>

namespace engine {

template <class T>
class List : public std::vector<T> {
public:
    using std::vector<T>::vector;
    List() = default;
    List(std::nullptr_t) {}
    List(std::initializer_list<T> items) : std::vector<T>(items), set_(true) {}
    List(const std::vector<T>& items) : std::vector<T>(items), set_(true) {}
    List(std::vector<T>&& items) : std::vector<T>(std::move(items)), set_(true) {}

    // `List<int> ids = List<int>::Empty();` is set from the start.
    static List Empty() { return List(std::vector<T>()); }
    bool IsSet() const { return set_ || !this->empty(); }

    bool Contains(const T& item) const { return IndexOf(item) >= 0; }
    int IndexOf(const T& item) const {
        auto found = std::find(this->begin(), this->end(), item);
        return found == this->end() ? -1 : int(found - this->begin());
    }
    // Removes the first equal item.
    bool Remove(const T& item) {
        auto found = std::find(this->begin(), this->end(), item);
        if (found == this->end())
            return false;
        this->erase(found);
        return true;
    }

private:
    bool set_ = false;
};

} // namespace engine
