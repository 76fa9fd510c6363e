// SuperScrollBase: the base of the editors' libraries: a list of entries of which only the rows in
// sight exist. Subclasses fill CommonList and start the list view.
#pragma once

namespace engine {
class ListView;
}

namespace AnimatorEditor {

class PersonList;

class SuperScrollBase : public Behaviour {
    DESCRIBED(SuperScrollBase)
    SuperScrollBase();
    ~SuperScrollBase() override;

    // After CommonList has changed: as many rows, from the place where the list is.
    virtual void OnDeleteBtnClicked(int count);

    std::vector<Shared<PersonList>> CommonList;

    void Created() override;

protected:
    Ref<engine::ListView> mLoopListView;
};

} // namespace AnimatorEditor
