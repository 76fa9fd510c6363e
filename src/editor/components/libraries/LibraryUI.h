// LibraryUI: the base of the component editor's libraries: cells to choose from, and a list of what the thing has. T is the
// record of an entry; kinds of libraries say where entries come from, and what becomes of the chosen one.
#pragma once

#include "editor/components/DECListBase.h"
#include "editor/components/libraries/Library.h"

class DecUniversalScrollView;

// What they share whatever their entries.
class LibraryPages {
public:
    void Find(const Node& panel, const Callback<>& add);
    void Show(const Ref<WindowsInterface>& panel, Library::Tab tab); // closes the library before
    void Hide() const;
    void Renew() const;
    void BeginAnew();
    void SetChosen(bool isAny) const;

private:
    Ref<Node> AddAction;                          // none where each cell has one
    Ref<DecUniversalScrollView> offered_, bound_; // the second may be missing
    bool beginsAnew_ = false;
};

template <class T>
class LibraryUI : public DECListBase<T>, public Library {
public:
    using Entry = Shared<T>;

    using DECListBase<T>::AddDecType;
    void AddDecType(const typename DECListBase<T>::Entries& entries,
                    const typename DECListBase<T>::Listener& listener) override {
        DECListBase<T>::AddDecType(entries, listener);
        pages_.Renew();
    }

    void ButDefault() override {
        LibraryPanel::ButDefault();
        ShowTab(Offered);
    }
    void ButReal() override {
        LibraryPanel::ButReal();
        ShowTab(Bound);
    }
    void Exit() override {
        LibraryPanel::Exit();
        SetChosen(nullptr);
        pages_.Hide();
    }

    int Count(Tab tab) const override { return int(EntriesOf(tab).size()); }
    Look LookAt(Tab tab, int index) const override {
        return LookOf(*EntriesOf(tab)[std::size_t(index)]);
    }
    bool IsChosen(int index) const override {
        return chosen_ && EntriesOf(Offered)[std::size_t(index)] == chosen_;
    }
    void Choose(int index) override {
        SetChosen(EntriesOf(Offered)[std::size_t(index)]);
        pages_.Renew();
    }
    void Add(int index) override { Take(EntriesOf(Offered)[std::size_t(index)]); }

    void Open(int index) override {
        this->SendUpdataPersonList((*this->currentDatas)[std::size_t(index)]);
    }
    void Move(int from, int to) override {
        auto& entries = *this->currentDatas;
        Entry entry = entries[std::size_t(from)];
        entries.erase(entries.begin() + from);
        entries.insert(entries.begin() + to, entry);
        this->SendUpdataPersonList({}); // the same ones in another order
        pages_.Renew();
    }
    void Remove(int index) override {
        Entry entry = (*this->currentDatas)[std::size_t(index)];
        this->currentDatas->erase(this->currentDatas->begin() + index);
        this->RemovePerlistData(entry);
        pages_.Renew();
    }

protected:
    void Created() override {
        LibraryPanel::Created();
        pages_.Find(this->ThisNode(), {this, &LibraryUI::AddChosen});
        this->Group_Hide();
    }

    virtual Look LookOf(const T& entry) const = 0;
    virtual const std::vector<Entry>& Offers() const { return offers_; }
    virtual void Take(const Entry& entry) = 0; // the user wants it

    void ShowTab(Tab tab) {
        this->Group_Show();
        pages_.Show(this, tab);
    }
    void Offer(const std::vector<Entry>& entries) {
        offers_ = entries;
        BeginAnew();
    }
    void BeginAnew() { // there are others to choose from
        SetChosen(nullptr);
        pages_.BeginAnew();
    }

    std::vector<Entry> offers_;
    LibraryPages pages_;

private:
    const std::vector<Entry>& EntriesOf(Tab tab) const {
        return tab == Bound ? *this->currentDatas : Offers();
    }
    void SetChosen(const Entry& entry) {
        chosen_ = entry;
        pages_.SetChosen(bool(entry));
    }
    void AddChosen() {
        if (!chosen_)
            return;
        Take(Entry(chosen_));
        Exit();
    }

    Entry chosen_;
};
