/*
 * Shows a list of which only the rows near the view are built. The owner starts it with a source;
 * in each late frame Glide moves the view, and Update then binds the rows that came near, measures
 * them and puts them in place. extents_ holds a size for each index, first a guess and later the
 * measured one, and turns indexes into places and back. Rows out of reach wait in free_ under
 * their template's name until NewRow hands them out again. When a size above the view is
 * corrected, the scroll view shifts with it, so that what one reads stays still.
 */
#include "engine/controls/ListView.h"

#include "engine/base/Type.h"
#include "engine/controls/RowExtents.h"
#include "engine/input/Pointers.h"
#include "engine/layout/Layout.h"
#include "engine/layout/LayoutSize.h"
#include "engine/layout/RowLayout.h"
#include "engine/layout/SizeFitter.h"
#include "engine/scene/Clock.h"
#include "engine/scene/Frame.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Label.h"
#include "engine/ui/Rectangle.h"

namespace engine {

DESCRIBE(ListRow, Behaviour)
DESCRIBE(ListView, Behaviour, FIELDS(gap, snaps, inPage, hidden_))

void ListRow::SetThing(const std::string& id) {
    // Setting the same id again leaves a resting finger alone.
    if (std::exchange(thing_, id) != id)
        Pointers::Forget(ThisNode());
}

// Both stand here, where RowExtents is a complete type: unique_ptr needs that to destroy it.
ListView::ListView() : extents_(std::make_unique<RowExtents>()) {}
ListView::~ListView() = default;

void ListView::Created() { Scroll(); }

Ref<ScrollView> ListView::Scroll() {
    // Looked for again as long as there is none, so a list in a page may come under its scroll
    // view after Created, if that happens before Start.
    if (!scroll_)
        scroll_ = inPage ? ThisNode().GetAbove<ScrollView>() : ThisNode().GetOrAdd<ScrollView>();
    return scroll_;
}

void ListView::Start(int count, RowSource source) {
    if (!Scroll())
        throw Error("nothing scrolls around the list " + ThisNode().Name());
    scroll_->FindContent();
    if (!scroll_->content)
        throw Error("the list " + ThisNode().Name() + " has no content to put its rows into");
    // Only the first start may do this: later the content also holds the rows that NewRow copied
    // into it.
    if (!IsStarted())
        TakeTemplates();
    source_ = std::move(source);
    // Lets go of all rows first. Those below the new count would otherwise stay as the old source
    // bound them.
    SetCount(0);
    SetCount(count, Place::Start);
}

// -- Templates and rows -----------------------------------------------------------------------------

// The layout gave it the width that the list had then; from now on it follows the list's.
static void StretchAcross(Node& row, Axis along, Vector4 padding) {
    auto size = row.Get<LayoutSize>();
    Rectangle& rectangle = row.Rectangle();
    // Read before the anchors change, since the size of a rectangle depends on them. With 20 of
    // padding on both sides, a row is 560 wide in a list of 600 and 760 once the list has 800.
    Vector2 now = rectangle.Size();
    if (along == Axis::Vertical && size && size->Flexible().x > 0) {
        rectangle.SetAnchors({0, 1}, {1, 1});
        rectangle.SetOffsets({padding.x, -now.y}, {-padding.z, 0});
    } else if (along == Axis::Horizontal && size && size->Flexible().y > 0) {
        rectangle.SetAnchors({0, 0}, {0, 1});
        rectangle.SetOffsets({0, padding.y}, {now.x, -padding.w});
    }
}

static bool showsTemplates = false;
void ListView::ShowTemplates(bool show) { showsTemplates = show; }

// Sample rows are hidden until the list starts, which may wait for the server: nobody is to tap them.
void ListView::HideTemplates() {
    // Runs in each frame until the list starts. A content that already has a group, its own or the
    // one added here, is left as it is.
    if (showsTemplates || !scroll_ || !scroll_->content || Content().Get<CanvasGroup>())
        return;
    hidden_ = Content().Add<CanvasGroup>();
    hidden_->SetAlpha(0);
    hidden_->SetBlocksPointers(false);
}

void ListView::TakeTemplates() {
    if (hidden_)
        DestroyNow(hidden_);
    // These show the samples side by side; from now on the list does it, in the same way.
    RebuildLayout(Content());
    if (auto layout = Content().Get<LineLayout>()) {
        bool isVertical = Along() == Axis::Vertical;
        // x is left, y bottom, z right and w top.
        Vector4 padding = layout->Padding();
        before_ = isVertical ? padding.w : padding.x;
        after_ = isVertical ? padding.y : padding.z;
        if (gap == 0)
            gap = layout->Gap();
        // Left on, it would put the rows where it wants them, against the places that Update gives
        // them. The same goes for the fitter below and the size of the content.
        layout->SetEnabled(false);
        for (Node* sample : Content().Children())
            StretchAcross(*sample, Along(), padding);
    }
    if (auto fitter = Content().Get<SizeFitter>())
        fitter->SetEnabled(false);
    for (Node* sample : std::vector(Content().Children()))
        AddTemplate(Ref<Node>(sample));
}

// As in a column, what lays itself out is as high as it wishes, unless its height is set.
static void FitAlong(Node& row, Axis axis) {
    auto size = row.Get<LayoutSize>();
    Vector2 set = size ? size->Preferred() : Vector2{-1, -1};
    bool isSet = (axis == Axis::Vertical ? set.y : set.x) >= 0;
    if (isSet || !(row.Get<LayoutGroup>() || row.Get<Label>()))
        return;
    auto fitter = row.GetOrAdd<SizeFitter>();
    axis == Axis::Vertical ? fitter->SetHeight(Fit::Preferred) : fitter->SetWidth(Fit::Preferred);
}

void ListView::AddTemplate(const Ref<Node>& node) {
    FitAlong(*node, Along());
    node->SetActive(false);
    // The first sample's size serves as the guess for rows that were not measured yet, so the most
    // common kind of row is best put first.
    if (templates_.empty())
        usual_ = node->Rectangle().SizeAlong(Along());
    templates_.try_emplace(node->Name(), node); // of samples with one name the first counts
}

Ref<ListRow> ListView::NewRow(std::string_view templateName) {
    Ref<ListRow> row;
    // The row that stood at this index comes first, so that a refresh keeps its node; then a free
    // one of the same template, and only then a new copy.
    if (reused_ && reused_->templateName_ == templateName) {
        row = std::exchange(reused_, {});
    } else if (auto free = free_.find(templateName); free != free_.end()) {
        // References whose row has been destroyed meanwhile are dropped on the way.
        while (!row && !free->second.empty()) {
            row = free->second.back();
            free->second.pop_back();
        }
    }
    if (!row) {
        auto found = templates_.find(templateName);
        if (found == templates_.end() || !found->second)
            throw Error("the list " + ThisNode().Name() + " has no row template \"" +
                        std::string(templateName) + "\"");
        row = found->second->Copy(Ref<Node>(&Content()))->GetOrAdd<ListRow>();
        row->templateName_ = templateName;
    }
    // Set anew each time, because the last binding may have given the row a gap of its own.
    row->gap = gap;
    row->ThisNode().SetActive(true);
    return row;
}

void ListView::LetGo(const Ref<ListRow>& row) {
    if (!row)
        return;
    row->index_ = -1;
    // It may be used again at once, as another row under the same finger.
    Pointers::Forget(row->ThisNode());
    row->ThisNode().SetActive(false);
    free_[row->templateName_].push_back(row);
}

void ListView::Build(int index) {
    auto before = rows_.find(index);
    // Offered to the source through NewRow, which takes it if the template is the same.
    reused_ = before == rows_.end() ? Ref<ListRow>() : before->second;
    Ref<ListRow> row;
    Guarded("the rows of " + ThisNode().Name(), [&] { row = source_(Ref<ListView>(this), index); });
    if (row) {
        // Set only after the source has returned: while it binds a row, it has to go by the index
        // it was given, not by Index().
        row->index_ = index;
        // Needed before Measure, which reads the size from the rectangle.
        RebuildLayout(row->ThisNode());
    }
    LetGo(std::exchange(reused_, {})); // unless the source took it
    // An empty row is kept as well. It counts as 0 in size, and the source isn't asked for it
    // again in every frame.
    rows_[index] = row;
}

double ListView::SizeOfRow(int index) {
    // This adds an empty entry for an index that isn't there, so build the row first.
    const Ref<ListRow>& row = rows_[index];
    if (!row)
        return 0;
    // The gap belongs to the row in front of it, and the last row has none: with 80 and a gap of
    // 10, rows count 90 and the last one 80.
    return row->ThisNode().Rectangle().SizeAlong(Along()) + (index < count_ - 1 ? row->gap : 0);
}

void ListView::Shift(float by) {
    scroll_->Shift(Along() == Axis::Vertical ? Vector2{0, by} : Vector2{by, 0});
}

bool ListView::Measure(int index) {
    double size = SizeOfRow(index), before = extents_->Size(index);
    if (size == before)
        return false;
    // What is in sight stays where it is.
    bool isAbove = extents_->Start(index) + before <= Offset() && Offset() > 0;
    extents_->Set(index, size);
    // A row thought to be 90 and found to be 120 moves the view on by 30, just as far as the rows
    // behind it move.
    if (isAbove)
        Shift(float(size - before));
    return true;
}

// -- What is in sight -------------------------------------------------------------------------------

float ListView::Offset() const {
    const Node& viewport = *scroll_->viewport;
    // Both areas are taken in the viewport's coordinates. The result is 0 when the first row
    // begins at the edge of the view, so with 20 of space before it a list at its start has -20.
    Rect rows = Content().Rectangle().AreaIn(viewport), view = viewport.Rectangle().Area();
    return (Along() == Axis::Vertical ? rows.Top() - view.Top() : view.x - rows.x) - before_;
}

float ListView::MostOffset() const {
    // What is left to scroll is added to where the view is now, which also holds for a list that
    // begins somewhere down a page.
    Vector2 left = scroll_->Room() - scroll_->Offset();
    return Offset() + (Along() == Axis::Vertical ? left.y : left.x);
}

// The first row comes with the space before it.
float ListView::OffsetOf(int index) const {
    return index == 0 ? -before_ : float(extents_->Start(index));
}

void ListView::SetOffset(float offset) {
    // Only the difference is added, because the scroll view may count from another place than the
    // list. The other axis keeps its value.
    Vector2 both = scroll_->Offset();
    (Along() == Axis::Vertical ? both.y : both.x) += offset - Offset();
    scroll_->SetOffset(both);
}

float ListView::ViewSize() const { return scroll_->viewport->Rectangle().SizeAlong(Along()); }

bool ListView::BuildInSight() {
    float view = ViewSize();
    // A view of 1000 builds 250 more on either side; from 1600 on it stays at 400.
    float more = std::min(view / 4, 400.0f); // so that a quick drag doesn't show a gap
    // A list by itself is in sight, however far it was pulled down.
    auto end = [&] { return (inPage ? Offset() : std::max(0.0f, Offset())) + view + more; };
    // These bounds rest on sizes that may still be guesses. The loop below therefore asks for
    // end() anew at each row, while Measure changes sizes and offset.
    int first = extents_->Find(std::max(0.0f, Offset()) - more), last = extents_->Find(end());

    // Done before anything is built, so that the rows let go here can serve for the ones that come
    // in.
    std::erase_if(rows_, [&](const auto& row) {
        bool isOut = row.first < first || row.first > last;
        if (isOut)
            LetGo(row.second);
        return isOut;
    });
    bool same = true;
    // Rows may turn out larger than thought, and then fewer are needed.
    for (int index = first; index < count_ && extents_->Start(index) <= end(); ++index) {
        if (!rows_.contains(index))
            Build(index);
        // One changed size is enough to return false, and Update then goes another round with the
        // better sizes.
        same &= !Measure(index);
    }
    return same;
}

void ListView::Update() {
    if (!source_ || updating_ || !scroll_->content || !scroll_->viewport)
        return;
    // The row source may call the list, which mustn't update within an update.
    struct Updating {
        bool& flag;
        explicit Updating(bool& flag) : flag(flag) { flag = true; }
        // Also runs when an exception leaves the update; a flag that stayed set would stop all
        // further updates.
        ~Updating() { flag = false; }
    } updating(updating_);
    constexpr int MostRounds = 20;
    // The bound ends the frame's work even if sizes keep changing from round to round.
    for (int round = 0; count_ > 0 && round < MostRounds; ++round)
        if (BuildInSight())
            break;

    class Rectangle& content = Content().Rectangle();
    float size = before_ + float(extents_->Start(count_)) + after_;
    if (content.SizeAlong(Along()) != size) {
        // The start stays, whatever the content hangs by.
        if (inPage) {
            content.SetPivot({0, 1});
            // The layout of the page around it learns the list's length from this wish.
            auto wish = ThisNode().GetOrAdd<LayoutSize>();
            Vector2 both = wish->Preferred();
            (Along() == Axis::Vertical ? both.y : both.x) = size;
            wish->SetPreferred(both);
        }
        // Read after the pivot is set and restored after the resize, which may move the content's
        // start.
        float offset = Offset();
        if (Along() == Axis::Vertical)
            content.SetHeight(size);
        else
            content.SetWidth(size);
        SetOffset(offset);
    }
    // Comes last, when all sizes in sight are measured: a place is the sum of the sizes before it.
    for (auto& [index, row] : rows_)
        if (row) {
            class Rectangle& rectangle = row->ThisNode().Rectangle();
            rectangle.PutFromTopLeft(Along(), before_ + float(extents_->Start(index)),
                                     rectangle.SizeAlong(Along()));
        }
}

void ListView::LateFrame() {
    if (!source_)
        return HideTemplates();
    // Before Update, so that the rows at the new place are built in the same frame.
    Glide();
    Update();
}

// -- For the owner ----------------------------------------------------------------------------------

void ListView::SetCount(int count, Place place) {
    if (!source_)
        throw Error("the list " + ThisNode().Name() + " has not been started");
    int last = count_ - 1;
    count_ = std::max(0, count);
    // The row that a glide was heading for may be gone.
    snapTo_ = -1;

    // The guess is at least 1: with 0, all unmeasured rows would start at the same place and be
    // built at once.
    extents_->Resize(count_, std::max(1.0f, usual_ + gap));
    std::erase_if(rows_, [&](const auto& row) {
        if (row.first >= count_)
            LetGo(row.second);
        return row.first >= count_;
    });
    // The row that was last has another behind it now, so the source binds it again. After
    // shrinking it is already gone from rows_.
    if (last != count_ - 1 && rows_.contains(last))
        Build(last);

    if (place == Place::Start && !inPage) {
        scroll_->Stop();
        SetOffset(-before_);
    }
    Update();
    if (!inPage && !scroll_->IsDragged() && Offset() > MostOffset()) {
        scroll_->Stop(); // otherwise it would go on springing back to the old end
        SetOffset(MostOffset());
        // The jump back to the end may bring in rows that the first update didn't build.
        Update();
    }
}

void ListView::InsertAbove(int index, int count) {
    if (count <= 0)
        return;
    std::map<int, Ref<ListRow>> rows;
    // Rows keep their nodes and what is bound to them; only their numbers change. With 3 inserted
    // at 5, row 4 stays 4 and row 5 becomes 8.
    for (const auto& [before, row] : rows_) {
        int now = before < index ? before : before + count;
        if (row)
            row->index_ = now;
        rows[now] = row;
    }
    rows_ = std::move(rows);
    count_ += count;
    if (snapTo_ >= index)
        snapTo_ += count;
    extents_->Insert(index, count, std::max(1.0f, usual_ + gap));
    // Moves the view on by the guessed size of the new rows, so that the old ones stay where they
    // were on the screen.
    Shift(float(extents_->Start(index + count) - extents_->Start(index)));
    // The new rows nearby are built now: if they are larger than thought, that lies above the old row, too.
    float more = ViewSize();
    // Goes from the old row upwards and ends one view's height above the offset. Rows farther up
    // keep their guess until they come near.
    for (int i = index + count - 1; i >= index && extents_->Start(i + 1) > Offset() - more; --i) {
        Build(i);
        double size = SizeOfRow(i), thought = extents_->Size(i);
        extents_->Set(i, size);
        Shift(float(size - thought));
    }
    Update();
}

void ListView::Refresh() {
    // The indexes are copied first, because Build writes to rows_ and calls the source, which may
    // call the list.
    std::vector<int> built;
    for (const auto& [index, row] : rows_)
        built.push_back(index);
    for (int index : built)
        Build(index);
    Update();
}

void ListView::RefreshRow(int index) {
    // A row that isn't built needs nothing: the source is asked for it when it comes near.
    if (!rows_.contains(index))
        return;
    Build(index);
    Update();
}

void ListView::Remeasure(int index) {
    if (!rows_.contains(index))
        return;
    if (rows_[index])
        RebuildLayout(rows_[index]->ThisNode());
    // Measures the rows near the view again and moves those behind; the source isn't asked for
    // this one.
    Update();
}

Ref<ListRow> ListView::Row(int index) const {
    auto found = rows_.find(index);
    return found == rows_.end() ? Ref<ListRow>() : found->second;
}

std::vector<Ref<ListRow>> ListView::Rows() const {
    std::vector<Ref<ListRow>> rows;
    for (const auto& [index, row] : rows_)
        if (row)
            rows.push_back(row);
    return rows;
}

bool ListView::IsInSight(int index) const {
    if (!Row(index))
        return false;
    // Being built isn't enough, as rows are built beyond the edges too. One that merely touches an
    // edge doesn't count: at offset 500 in a view of 1000, a row that starts at 1500 is out.
    double start = extents_->Start(index) - Offset();
    return start < ViewSize() && start + extents_->Size(index) > 0;
}

// -- Moving -----------------------------------------------------------------------------------------

void ListView::MoveTo(int index, float offset) {
    if (count_ == 0)
        return;
    index = std::clamp(index, 0, count_ - 1);
    scroll_->Stop();
    snapTo_ = -1;
    // Rows that are built on the way may be larger or smaller than thought, and push this one on.
    constexpr int MostRounds = 50;
    // For a row thought to start at 1000 and an offset of 200, the first round goes to 800. If
    // rows in between grow by 60, the next one goes to 860, until nothing moves any more.
    for (int round = 0; round < MostRounds; ++round) {
        float place = std::clamp(OffsetOf(index) - offset, -before_, MostOffset());
        if (round > 0 && std::abs(place - Offset()) < 0.01f)
            break;
        SetOffset(place);
        Update();
    }
}

int ListView::NearestRow() const {
    if (count_ == 0)
        return -1;
    double offset = Offset();
    int row = extents_->Find(offset);
    // With rows of 100, an offset of 130 gives row 1 and one of 160 gives row 2.
    bool isNextNearer = offset - extents_->Start(row) > extents_->Size(row) / 2;
    return isNextNearer && row < count_ - 1 ? row + 1 : row;
}

void ListView::SnapTo(int index) {
    scroll_->Stop();
    // Only sets the goal; Glide goes there in the frames that follow. -1 means none, which is also
    // what an empty list ends up with.
    snapTo_ = std::clamp(index, -1, count_ - 1);
}

void ListView::Glide() {
    constexpr float Slow = 300; // units a second, at which a snapping list picks its row
    float most = MostOffset();
    if (scroll_->IsDragged()) {
        snapTo_ = -1;
        return;
    }
    // Waits until the view is back between its ends, so as not to cut off the scroll view's
    // spring.
    if (snaps && snapTo_ < 0 && count_ > 0 && scroll_->Speed().Length() < Slow &&
        Offset() >= -before_ && Offset() <= most)
        snapTo_ = NearestRow();
    if (snapTo_ < 0)
        return;
    scroll_->Stop();
    // Worked out in each frame, since rows measured on the way move the goal. The last rows may
    // not reach the view's start, so the end of the list bounds it.
    float target = std::min(OffsetOf(snapTo_), most);
    // The rest shrinks by the same part in the same time at any frame rate: at 60 frames a second
    // about 82% is left after each. A frame counts for 0.1 seconds at most, so after a pause 30%
    // is still left to glide.
    float left = (target - Offset()) * std::exp(-12 * std::min(Clock::RealFrameTime(), 0.1f));
    if (std::abs(left) < 0.5f) {
        // Below half a unit it lands exactly, as shrinking alone would never get there.
        left = 0;
        snapTo_ = -1;
    }
    SetOffset(target - left);
}

} // namespace engine
