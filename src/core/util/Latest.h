// Latest: for what a page or a thing asks for again and again, and of which only the last answer counts.
//
//   Latest detail_{this};
//   detail_.Next(); // answers to earlier questions come too late from now on
//   ShopProxy::ShopGoodsInfo(id, detail_.IfWanted(this, &UIShopDetail::OnDetail), detail_.IfWanted(refused));
#pragma once

class Latest {
public:
    explicit Latest(Object* owner) : owner_(owner) {}
    Latest(const Latest&) = delete;
    Latest& operator=(const Latest&) = delete;

    void Next() { ++number_; }

    // To call `then` unless it is too late, or the owner is gone.
    template <class F>
    auto IfWanted(F then) const {
        return [then, isWanted = StillWanted()](const auto&... answer)
            requires std::invocable<const F&, decltype(answer)...>
        {
            if (isWanted())
                then(answer...);
        };
    }
    template <class... A>
    Callback<A...> IfWanted(const Callback<A...>& then) const {
        return [then, isWanted = StillWanted()](const A&... answer) {
            if (isWanted())
                then(answer...);
        };
    }
    template <class T, class M>
    auto IfWanted(T* receiver, M method) const {
        return IfWanted([=](const auto&... answer)
                            requires std::invocable<M, T*, decltype(answer)...>
                        { std::invoke(method, receiver, answer...); });
    }
    // To ask later, where what comes too late has to be destroyed, say.
    std::function<bool()> StillWanted() const {
        return [this, owner = Ref<Object>(owner_), number = number_] {
            return owner && number == number_;
        };
    }

private:
    Object* owner_;
    int number_ = 0;
};
