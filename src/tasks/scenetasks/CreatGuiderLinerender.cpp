/*
 * Draws a guiding line along a path and shortens it as somebody walks. The full path stays in
 * oriPaths, while the polyline holds the points on show, and the distance checks read the latter.
 * All lines share one list in the order they began, and it decides which of them is visible.
 */
#include "tasks/scenetasks/CreatGuiderLinerender.h"

#include "engine/draw/Polyline.h"
#include "util/ConstantUtils.h"

// All look alike: of two ways only the one that began last shows.
static PerWorld<std::vector<Ref<engine::Polyline>>> ways;

static void ShowLatest() {
    // Lines may have gone without Destory, so empty references are dropped before the last one is
    // picked.
    std::erase(*ways, nullptr);
    for (const auto& way : *ways)
        way->ThisNode().SetActive(way == ways->back());
}

CreatGuiderLinerender::CreatGuiderLinerender(std::vector<Vector3> path, float distance)
    : m_setRender(ConstantUtils::LoadResouces<engine::Polyline>("Guide/GuiderLine2", {})) {
    SetPaths(std::move(path), distance);
    ways->push_back(m_setRender);
    ShowLatest();
}

void CreatGuiderLinerender::SetPaths(std::vector<Vector3> path, float distance) {
    oriPaths = std::move(path);
    Distance = distance;
    if (m_setRender)
        m_setRender->SetPoints(oriPaths);
}

void CreatGuiderLinerender::SetIndexPath(int index, Vector3 point) {
    // Moves only the point on show; the next SetStartIndexPath builds the line from oriPaths
    // again.
    if (m_setRender && index >= 0 && index < int(m_setRender->Points().size()))
        m_setRender->SetPoint(index, point);
}

// Leaves out what lies behind somebody who has come nearer to the end than it is.
void CreatGuiderLinerender::SetStartIndexPath(Vector3 point) {
    if (!m_setRender || oriPaths.empty())
        return;
    const float left = (oriPaths.back() - point).Length();
    std::size_t next = oriPaths.size() - 1;
    // Adds up the path from its end until it is at least as long as the straight way left. With
    // points at 0, 10, 20 and 30 and somebody at 12, 18 are left: 10 is too short, 20 is enough,
    // so next is 2 and the line runs 12, 20, 30. It stops at 1, so the first point always gives
    // way to the walker's.
    for (float length = 0; next > 1; --next) {
        length += (oriPaths[next] - oriPaths[next - 1]).Length();
        if (length >= left)
            break;
    }
    std::vector<Vector3> shown{point};
    if (oriPaths.size() > 1)
        shown.insert(shown.end(), oriPaths.begin() + std::ptrdiff_t(next), oriPaths.end());
    m_setRender->SetPoints(std::move(shown));
}

bool CreatGuiderLinerender::PointBothDistance(int i, int j) const {
    if (!m_setRender)
        return false;
    const auto& points = m_setRender->Points();
    auto isThere = [&](int index) { return index >= 0 && index < int(points.size()); };
    return isThere(i) && isThere(j) &&
           (points[std::size_t(i)] - points[std::size_t(j)]).Length() < Distance;
}

bool CreatGuiderLinerender::HasArrived() const {
    // Without points the last index is -1, which PointBothDistance answers with false.
    return m_setRender && PointBothDistance(0, int(m_setRender->Points().size()) - 1);
}

void CreatGuiderLinerender::Destory() {
    if (!m_setRender)
        return;
    std::erase(*ways, m_setRender);
    // The field is emptied first, so a second call returns early and the other methods leave the
    // line alone.
    Destroy(Ref<Node>(&std::exchange(m_setRender, nullptr)->ThisNode()));
    // Brings back the line that began before this one, if there is one.
    ShowLatest();
}
