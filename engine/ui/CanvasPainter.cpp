/*
 * Keeps a canvas's list of visuals and brings their paints up to date before drawing. Changes are
 * only noted at first: Rearrange asks for a new list, Refresh queues a node whose place, alpha or
 * clip may differ, Redraw queues a visual whose content changed. Prepare then lets Arrange work
 * off the first two through Visit, and draws the queued visuals last, when their paints have their
 * places. Rectangle's drawnBy ties a node to its painter and is set by Visit. The tests for what
 * is seen use the same list from front to back.
 */
#include "engine/ui/CanvasPainter.h"

#include "engine/gfx/Graphics.h"
#include "engine/scene/Frame.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Mask.h"
#include "engine/ui/Picture.h"
#include "engine/ui/Rectangle.h"
#include "engine/ui/UiWorld.h"
#include "engine/ui/Visual.h"

#include <ranges>

namespace engine {

// The painter that last drew the node or, for new nodes, something above it.
CanvasPainter* CanvasPainter::Of(const Node& node) {
    const Node* up = &node;
    while (up) {
        if (up->HasRectangle())
            if (Canvas* canvas = up->Rectangle().drawnBy.Get(); canvas && canvas->painter_)
                return canvas->painter_.get();
        up = up->Parent().Get();
    }
    return nullptr;
}

void CanvasPainter::Rearrange(const Node& node) {
    if (CanvasPainter* painter = Of(node))
        painter->arranged_ = false;
}

void CanvasPainter::Refresh(Node& node) {
    Rectangle& rectangle = node.Rectangle();
    // The flag keeps a node from being queued twice; Visit takes it back.
    if (rectangle.refreshing)
        return;
    Canvas* canvas = rectangle.drawnBy.Get();
    if (!canvas || !canvas->painter_)
        return;
    rectangle.refreshing = true;
    canvas->painter_->refreshed_.emplace_back(&node);
}

void CanvasPainter::Resized(Node& node) {
    Rectangle::Parts& parts = node.Rectangle().parts;
    for (Visual* visual = parts.visual; visual; visual = visual->next_)
        visual->SetDirty();
    // A mask's clip is made from the rectangle's area, so Visit has to compare it again.
    if (parts.mask)
        Refresh(node);
}

void CanvasPainter::Redraw(Visual& visual) {
    if (!visual.IsRunning())
        return; // it is drawn when it comes into the picture
    Canvas* canvas = visual.ThisNode().Rectangle().drawnBy.Get();
    if (canvas && canvas->painter_)
        canvas->painter_->redrawn_.push_back(&visual);
}

bool CanvasPainter::Shows(const Visual& visual) {
    const Paint& paint = *visual.paint_;
    if (!visual.IsRunning() || paint.Alpha() <= 0)
        return false;
    // Both the corners and the clip's bounds are in the space of the root canvas, so they can be
    // compared directly.
    Rect area = visual.Area();
    Vector3 low = paint.Place().Point(area.Low()), high = paint.Place().Point(area.High());
    return !paint.Clip() ||
           paint.Clip()->bounds.Overlaps(Rect::FromCorners({low.x, low.y}, {high.x, high.y}));
}

static bool IsSolid(const Picture& picture, const Paint& paint) {
    // The least of the four decides: a single alpha of 0.9 already lets through what is behind.
    return std::min({picture.Fill().top.a, picture.Fill().bottom.a, picture.Colour().a,
                     paint.Alpha()}) >= 1;
}

static bool FillsScreen(const Picture& picture, const Paint& paint, const Matrix4& toPixels) {
    if (paint.Clip() || !picture.Radius().For(picture.Area().Size()).AreZero())
        return false;
    const Rect area = picture.FilledArea();
    const Vector3 low = toPixels.Point(paint.Place().Point(area.Low())),
                  high = toPixels.Point(paint.Place().Point(area.High()));
    // Leaves a pixel for rounding: on a screen 1080 wide the picture has to begin before 1 and end
    // after 1079.
    constexpr float Near = 1;
    return low.x < Near && low.y < Near && high.x > float(Graphics::Width()) - Near &&
           high.y > float(Graphics::Height()) - Near;
}

template <class F>
bool CanvasPainter::IsBehind(const Visual& visual, F hides) {
    // Goes from front to back, so whatever comes before the visual itself lies above it, and
    // meeting the visual ends the search. Arrange comes first because the list and the places may
    // be out of date.
    for (Canvas* canvas : std::views::reverse(UiWorld::Now().BackToFront())) {
        Canvas& root = canvas->Root();
        if (root.Space() == CanvasSpace::World)
            continue;
        canvas->painter_->Arrange();
        for (const Visual* above : std::views::reverse(canvas->painter_->visuals_)) {
            if (above == &visual)
                return false;
            auto picture = dynamic_cast<const Picture*>(above);
            if (picture && IsSolid(*picture, *above->paint_) &&
                hides(*picture, *above->paint_, root.ThisNode()))
                return true;
        }
    }
    return false;
}

bool CanvasPainter::IsSeen(const Visual& visual) {
    return Shows(visual) &&
           !IsBehind(visual, [](const Picture& picture, const Paint& paint, const Node& root) {
               // The root's matrix leads from the space of the paints to pixels, as the world's x
               // and y are pixels for canvases on the screen.
               return FillsScreen(picture, paint, root.ToWorld());
           });
}

bool CanvasPainter::IsSeenAt(const Visual& visual, Vector2 pixel) {
    auto isCutOff = [&](const Paint& paint, const Node& root) {
        return paint.Clip() && !paint.Clip()->bounds.Contains(Canvas::ToLocal(root, pixel));
    };
    const Ref<Canvas> canvas = visual.Canvas();
    return Shows(visual) && canvas && !isCutOff(*visual.paint_, canvas->Root().ThisNode()) &&
           !IsBehind(visual, [&](const Picture& picture, const Paint& paint, const Node& root) {
               // A picture cut off at this pixel hides nothing there. The pixel is tested in the
               // picture's own space, so turned pictures count rightly too.
               return !isCutOff(paint, root) &&
                      picture.FilledArea().Contains(Canvas::ToLocal(picture.ThisNode(), pixel));
           });
}

void CanvasPainter::RefreshAll() { Refresh(canvas_.ThisNode()); }

// Gathers by climbing what Visit would have handed down to the node, so that a refresh can begin
// in the middle of the tree.
CanvasPainter::Around CanvasPainter::AroundOf(const Node& node) const {
    Around around;
    const Node* above = node.Parent().Get();
    if (!above)
        return around;
    around.alpha = CanvasGroup::At(*above).alpha;
    bool leavesMasks = Canvas::LeavesMasks(node);
    for (; above; above = above->Parent().Get())
        if (!above->HasRectangle()) {
            around.polled = true;
        } else if (!leavesMasks && !around.clip) {
            // The nearest mask is enough, as its clip was made with the outer one. Once a canvas
            // that leaves masks is passed, those further up no longer count.
            if (Mask* mask = above->Rectangle().parts.mask)
                around.clip = mask->clip_;
            leavesMasks = Canvas::LeavesMasks(*above);
        }
    around.masked = around.clip != nullptr;
    around.polled &= &node != &canvas_.ThisNode(); // what is above a canvas seldom moves
    return around;
}

// A canvas ends where the phone's own bars begin. What reaches its edge goes on below them, this far:
// to the left, below, to the right and above, in units of the node.
Vector4 CanvasPainter::Beyond(const Rect& area, const Matrix4& place) const {
    const Canvas& root = canvas_.Root();
    const float* m = place.m;
    // Only an upright node that isn't mirrored has sides that match those of the screen.
    if (root.beyond_ == Vector4() || m[1] != 0 || m[4] != 0 || m[0] <= 0 || m[5] <= 0)
        return {}; // no bars, or it is turned
    constexpr float Near = 0.5f;
    Rect whole = root.ThisNode().Rectangle().Area().Grown(-Near);
    Vector3 low = place.Point(area.Low()), high = place.Point(area.High());
    // Divided by the node's scale within the canvas: 30 units of the canvas are 15 of a node
    // scaled by 2.
    return {low.x < whole.x ? root.beyond_.x / m[0] : 0,
            low.y < whole.y ? root.beyond_.y / m[5] : 0,
            high.x > whole.Right() ? root.beyond_.z / m[0] : 0,
            high.y > whole.Top() ? root.beyond_.w / m[5] : 0};
}

Rect CanvasPainter::Widened(const Rect& area, const Vector4& beyond, const Radii& radii) {
    auto along = [](float by, float corner, float other) {
        // A side with both corners round stays where it is, since it is meant to be seen as an
        // edge. A sheet 400 high with round corners only at the top and 30 to go below ends up 430
        // high, with its top unmoved.
        return corner > 0 && other > 0 ? 0 : by;
    };
    float left = along(beyond.x, radii.topLeft, radii.bottomLeft);
    float below = along(beyond.y, radii.bottomLeft, radii.bottomRight);
    float right = along(beyond.z, radii.topRight, radii.bottomRight);
    float above = along(beyond.w, radii.topLeft, radii.topRight);
    return {area.x - left, area.y - below, area.width + left + right, area.height + below + above};
}

// `around` is a copy, so what a node adds reaches its children but not its siblings. With
// `collect` the lists are filled anew; without it only places, alphas and clips are brought up to
// date.
void CanvasPainter::Visit(Node& node, Around around, bool collect) {
    if (!node.IsActive())
        return;
    if (!node.HasRectangle()) {
        around.polled = true;
    } else {
        Rectangle& rectangle = node.Rectangle();
        Rectangle::Parts& parts = rectangle.parts;
        rectangle.refreshing = false;
        // The walk ends here, but what surrounds that canvas may have changed, so its own painter
        // has to look again.
        if (parts.canvas && parts.canvas != &canvas_ && parts.canvas->painter_)
            return parts.canvas->painter_->RefreshAll(); // draws all below by itself
        rectangle.drawnBy = Ref<Canvas>(&canvas_);

        if (parts.group)
            around.alpha =
                parts.group->Shown() * (parts.group->IgnoresParents() ? 1 : around.alpha);
        Matrix4 place = fromWorld_ * node.ToWorld();
        // What scrolls past the edge stays as it is.
        Vector4 beyond = around.masked ? Vector4() : Beyond(rectangle.Area(), place);
        for (Visual* visual = parts.visual; visual; visual = visual->next_) {
            // This changes the area to be filled, so the visual must be drawn anew; place, alpha
            // and clip are set on the paint as it is.
            if (visual->beyond_ != beyond) {
                visual->beyond_ = beyond;
                visual->SetDirty();
            }
            visual->paint_->SetPlace(place);
            visual->paint_->SetAlpha(around.alpha);
            visual->paint_->SetClip(around.clip);
            if (!collect)
                continue;
            visuals_.push_back(visual);
            paints_.push_back(visual->paint_.get());
            if (around.polled)
                polled_.push_back(visual);
            if (visual->dirty_)
                redrawn_.push_back(visual);
        }
        if (Mask* mask = parts.mask) {
            around.masked = true;
            Rect area = Widened(rectangle.Area(), beyond, mask->CornerRadii());
            // An unchanged clip is kept because masks further in compare it by pointer: a new one
            // would make them all build theirs again.
            if (!mask->clip_ || mask->outer_ != around.clip || mask->area_ != area ||
                !std::equal(place.m, place.m + 16, mask->place_.m)) {
                mask->clip_ = MakeClip(place, area, mask->CornerRadii(), around.clip);
                mask->outer_ = around.clip;
                mask->area_ = area;
                mask->place_ = place;
            }
            // Set after the node's own visuals got theirs, so the mask cuts only what is below it.
            around.clip = mask->clip_;
        }
    }
    for (Node* child : node.Children())
        Visit(*child, around, collect);
}

void CanvasPainter::Arrange() {
    fromWorld_ = canvas_.Root().ThisNode().ToWorld().Inverse();
    auto refreshed = std::move(refreshed_);
    refreshed_.clear();
    if (!arranged_) {
        // Set before the walk, so that a Rearrange during it holds for the next time.
        arranged_ = true;
        visuals_.clear();
        paints_.clear();
        polled_.clear();
        // Nothing is lost by this: the walk queues each visual that is still dirty.
        redrawn_.clear();
        Node& top = canvas_.ThisNode();
        Visit(top, AroundOf(top), true);
        list_.SetOrder(paints_);
        return;
    }
    for (const Ref<Node>& node : refreshed)
        if (node && node->Rectangle().refreshing && node->Rectangle().drawnBy == &canvas_)
            Visit(*node, AroundOf(*node), false);
    // Nodes without a rectangle above these can't be queued by Refresh, so their places are worked
    // out each time.
    for (Visual* visual : polled_)
        visual->paint_->SetPlace(fromWorld_ * visual->ThisNode().ToWorld());
}

void CanvasPainter::Prepare() {
    Arrange();
    // Goes by index, since the list may grow and move in memory meanwhile.
    for (std::size_t i = 0; i < redrawn_.size(); ++i) { // drawing one may change another
        Visual& visual = *redrawn_[i];
        // Cleared before drawing, so that a change made during it isn't wiped out afterwards.
        visual.dirty_ = false;
        visual.paint_->Clear();
        Guarded("Visual::Draw", [&] { visual.Draw(*visual.paint_); });
    }
    redrawn_.clear();
}

} // namespace engine
