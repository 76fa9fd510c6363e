// Pool: things of one kind that are used again and again. They come as they were given back: whoever takes
// a list empties it first.
//
//   auto names = ListPool<std::string>::Get();
//   ListPool<std::string>::Release(std::move(names));
//
// Not in use yet: SetCacheLimit.
#pragma once

#include <unordered_set>

namespace brask::assetmanager {

template <class T>
class Pool {
public:
    explicit Pool(int count = 4) : mList(count) {}
    static Pool& Instance() {
        static PerWorld<Pool> instance;
        return *instance;
    }

    T Claim() {
        if (mList.empty())
            return T();
        T item = std::move(mList.back());
        mList.pop_back();
        return item;
    }
    void Release(T item) {
        if (intPoolMaxSize < 0 || int(mList.size()) < intPoolMaxSize)
            mList.push_back(std::move(item));
    }
    void SetCacheLimit(int size) { intPoolMaxSize = size; } // of those that wait; below 0: none
    void Clear() { mList.clear(); }

private:
    std::vector<T> mList;
    int intPoolMaxSize = -1;
};

template <class Collection>
struct CollectionPool {
    static Collection Get() { return Pool<Collection>::Instance().Claim(); }
    static void Release(Collection items) {
        Pool<Collection>::Instance().Release(std::move(items));
    }
};
template <class T>
using ListPool = CollectionPool<std::vector<T>>;
template <class T>
using HashSetPool = CollectionPool<std::unordered_set<T>>;

} // namespace brask::assetmanager
