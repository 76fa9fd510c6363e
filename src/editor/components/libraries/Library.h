// Library: what the lists of a library panel ask it for: what there is to choose from, and what the thing has already.
#pragma once

#include "assets/download/DownType.h"

class Library {
public:
    enum Tab { Offered, Bound };
    struct Look {
        std::string name, icon;
        DownType kind = DownType::Texture;
        bool operator==(const Look&) const = default;
    };

    virtual ~Library() = default;
    virtual int Count(Tab tab) const = 0;
    virtual Look LookAt(Tab tab, int index) const = 0;

    // What there is to choose from comes page by page.
    virtual bool IsComplete() const { return true; }
    virtual void Load(const Callback<bool>& done) { done(true); }
    virtual bool IsChosen(int index) const = 0;
    virtual void Choose(int index) = 0;
    virtual void Add(int index) = 0; // to what the thing has

    virtual void Open(int index) = 0; // of what the thing has
    virtual void Move(int from, int to) = 0;
    virtual void Remove(int index) = 0;
};
