// ListView: a long list in a scroll view that builds only the rows in sight, and a few more. It asks
// its owner for the row of an index, and uses rows again that went out of sight.
//
//   list->Start(posts.size(), this, &FeedList::OnGetItemByIndex);
//
//   Ref<ListRow> FeedList::OnGetItemByIndex(const Ref<ListView>& list, int index) {
//       if (index < 0 || index >= int(posts.size()))
//           return {};                        // nothing shows there
//       auto row = list->NewRow("item");
//       row->Get<PostCell>()->Show(posts[index]); // may change the row's size
//       return row;
//   }
//
// Row templates are the nodes that stand in the scroll view's content when the list starts, by their
// names; a view's template thus shows sample rows. Nothing of them is seen until then. The list keeps
// the gap and the padding of their column. A grid is a list whose rows hold several cells.
//
// A list within a page that scrolls as a whole is a node of the page's column, {ListView.inPage: true, column: ,
// /item: {...}}: it grows with its rows, and still builds only those in sight.
#pragma once

#include "engine/controls/ListRow.h"
#include "engine/controls/ScrollView.h"

#include <functional>
#include <map>

namespace engine {

class ListView final : public Behaviour {
    DESCRIBED(ListView)
    ListView();
    ~ListView() override;

    using RowSource = std::function<Ref<ListRow>(const Ref<ListView>&, int index)>;

    // Also when it was started before: with another owner, from the first row on.
    void Start(int count, RowSource source);
    template <class T, class C>
    void Start(int count, T* owner, Ref<ListRow> (C::*method)(const Ref<ListView>&, int)) {
        Start(count, [owner = Ref<T>(owner), method](const Ref<ListView>& list, int index) {
            return owner ? ((*owner).*method)(list, index) : Ref<ListRow>();
        });
    }
    bool IsStarted() const { return source_ != nullptr; }
    // Lists that haven't started show their sample rows, for pictures of templates.
    static void ShowTemplates(bool show);

    int Count() const { return count_; }
    enum class Place { Keep, Start };
    // Rows that are built stay as they are, but for the one that was the last: many lists end with a
    // row that says so, or loads more. Refresh() binds them all anew.
    void SetCount(int count, Place place = Place::Keep);
    // Older messages come in above: so many new rows before this one, which stays where it is on the screen.
    void InsertAbove(int index, int count);

    // For the source: a row made from the template of that name, or one that is free again.
    // Throws when there is no such template.
    Ref<ListRow> NewRow(std::string_view templateName);
    void AddTemplate(const Ref<Node>& node); // one that stands elsewhere; it is switched off

    void Refresh();             // asks again for every row that is built
    void RefreshRow(int index); // for this one, if it is built
    // After the owner changed the size of a row; by the end of the frame the list sees it by itself.
    void Remeasure(int index);

    Ref<ListRow> Row(int index) const;      // none while it isn't built
    std::vector<Ref<ListRow>> Rows() const; // the built ones, in order
    bool IsInSight(int index) const;

    // Puts the row at the start of the viewport, or `offset` units further in.
    void MoveTo(int index, float offset = 0);
    void SnapTo(int index); // glides there
    void StopSnapping() { snapTo_ = -1; }
    bool snaps = false;     // comes to rest only with a row at the start
    int NearestRow() const; // to the start of the viewport; -1 in an empty list

    float gap = 0;            // between rows; unless set, that of the column. See also ListRow::gap
    bool inPage = false;      // set in the template
    Ref<ScrollView> Scroll(); // on the same node, or around it: its drags, moves and speed

protected:
    void Created() override;
    void LateFrame() override;

private:
    void HideTemplates();
    void TakeTemplates();
    Node& Content() const {
        return inPage ? ThisNode() : *scroll_->content;
    } // what the rows are in
    Axis Along() const { return scroll_->vertical ? Axis::Vertical : Axis::Horizontal; }
    float Offset() const; // of the viewport's start from that of the first row
    void SetOffset(float offset);
    float MostOffset() const;
    float OffsetOf(int index) const; // with this row at the start
    float ViewSize() const;

    void Update();       // builds what is in sight, lets the rest go and puts all in place
    bool BuildInSight(); // false when a new size changed what is in sight
    void Build(int index);
    bool Measure(int index); // whether it has another size than before
    double SizeOfRow(int index);
    void Shift(float by);
    void LetGo(const Ref<ListRow>& row);
    void Glide();

    Ref<ScrollView> scroll_;
    RowSource source_;
    int count_ = 0;
    float usual_ = 100; // the size of rows that were never built, as of the first template
    float before_ = 0, after_ = 0; // free space around all rows
    int snapTo_ = -1;
    bool updating_ = false;

    std::map<std::string, Ref<Node>, std::less<>> templates_;
    std::map<std::string, std::vector<Ref<ListRow>>, std::less<>> free_;
    std::map<int, Ref<ListRow>> rows_; // by index; none where the source gave none
    Ref<ListRow> reused_;              // the row that is bound anew
    Ref<class CanvasGroup> hidden_;    // until the list starts; a copy has its own
    std::unique_ptr<class RowExtents> extents_;
};

} // namespace engine
