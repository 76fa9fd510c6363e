// AnyList: records of whatever kind, for widgets that show all alike. Any list converts to it:
//
//   mGrid->OnClick(goods);
#pragma once

#include <ranges>

class AnyList : public std::vector<Any> {
public:
    AnyList() = default;
    AnyList(std::initializer_list<Any> items) : vector(items) {}
    template <std::ranges::input_range R>
        requires(!std::convertible_to<const R&, std::string_view>)
    AnyList(const R& items) : vector(items.begin(), items.end()) {}
};
