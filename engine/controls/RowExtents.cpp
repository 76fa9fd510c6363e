/*
 * Keeps row sizes beside a tree of partial sums, so that Set, Start and Find each touch only about
 * log2(count) entries. Resize and Insert rebuild all the sums.
 */
#include "engine/controls/RowExtents.h"

#include <algorithm>
#include <bit>

namespace engine {

void RowExtents::Resize(int count, double usual) {
    sizes_.resize(std::size_t(count), usual);
    sums_.assign(sizes_.size() + 1, 0);
    for (std::size_t i = 1; i < sums_.size(); ++i) {
        sums_[i] += sizes_[i - 1];
        if (std::size_t next = i + (i & -i); next < sums_.size())
            sums_[next] += sums_[i];
    }
}

void RowExtents::Insert(int row, int count, double usual) {
    // The sizes already have this count, so Resize changes none of them and only rebuilds the
    // sums.
    sizes_.insert(sizes_.begin() + row, std::size_t(count), usual);
    Resize(int(sizes_.size()), usual);
}

void RowExtents::Set(int row, double size) {
    double by = size - sizes_[row];
    sizes_[row] = size;
    for (std::size_t i = std::size_t(row) + 1; i < sums_.size(); i += i & -i)
        sums_[i] += by;
}

double RowExtents::Start(int row) const {
    double start = 0;
    for (std::size_t i = std::size_t(row); i > 0; i -= i & -i)
        start += sums_[i];
    return start;
}

int RowExtents::Find(double place) const {
    std::size_t row = 0;
    // With three rows of 10, place 15 skips step 2 (20 > 15), takes step 1 and ends at row 1.
    // Place 20 already belongs to row 2.
    for (std::size_t step = std::bit_floor(sizes_.size()); step > 0; step /= 2)
        if (row + step < sums_.size() && sums_[row + step] <= place) {
            row += step;
            place -= sums_[row];
        }
    return std::clamp(int(row), 0, std::max(0, Count() - 1));
}

} // namespace engine
