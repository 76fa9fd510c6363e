// DECListBase: the base of the component editor's libraries: one tab with what there is to choose from, one with what the
// thing has already. T is the record of an entry.
//
//   songs->AddDecType(entries, {this, &BinderMusicUI::OnSongs}); // the list that the picks go into, and who hears of them
//   songs->List_But_Default->Click();                           // opens it
#pragma once

#include "editor/components/ChosenButton.h"
#include "editor/components/WindowsInterface.h"
#include "ui/widgets/AddGroupBase.h"

// What they share whatever their entries.
class LibraryPanel : public AnimatorEditor::AddGroupBase, public WindowsInterface {
    DESCRIBED(LibraryPanel)

    void Exit() override;
    virtual void ButDefault();
    virtual void ButReal();

    Ref<engine::Button> CloseButton, List_But_Default, List_But_real;
    int typtShow = 0; // 1: what the thing has

protected:
    void Created() override;

private:
    ChosenButton m_curlist_But;
};

template <class T>
class DECListBase : public LibraryPanel {
public:
    using Entries = std::shared_ptr<std::vector<Shared<T>>>; // the binder's and this panel's
    // How many there are, which one, whether it was removed.
    using Listener = Callback<int, Shared<T>, bool>;

    virtual void AddDecType(const Entries& entries, const Listener& listener) {
        if (!entries)
            return;
        currentDatas = entries;
        currentCountEventUpdata = listener;
        listener(int(entries->size()), Shared<T>(), false);
    }
    virtual void AddDecType(const Shared<T>& item) { // the user picked it
        currentDatas->push_back(item);
        SendUpdataPersonList(item);
    }
    void SendUpdataPersonList(const Shared<T>& item) {
        currentCountEventUpdata(int(currentDatas->size()), item, false);
    }
    void RemovePerlistData(const Shared<T>& item) { // it is out of the list already
        currentCountEventUpdata(int(currentDatas->size()), item, true);
    }

    Entries currentDatas = std::make_shared<std::vector<Shared<T>>>();
    Listener currentCountEventUpdata;
};
