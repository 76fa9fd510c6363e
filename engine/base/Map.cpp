/*
 * Keeps each item in two lists: a ring through ends_ for the order of adding, and a bucket's chain
 * for lookup. Items are only linked here; Map creates and deletes them. Growing rebuilds the
 * chains from the stored hashes and leaves the ring alone.
 */
#include "engine/base/Map.h"

namespace engine {

void MapBase::Add(Link* item, std::size_t hash) {
    // This must come before BucketOf, which needs an array: the first item makes 4 buckets, the
    // fifth 8.
    if (size_ >= bucketCount_)
        Grow();
    item->hash = hash;
    item->next = std::exchange(BucketOf(hash), item);
    item->before = std::exchange(ends_.before, item);
    item->after = &ends_;
    item->before->after = item;
    ++size_;
}

void MapBase::Remove(Link* item) {
    Link** place = &BucketOf(item->hash);
    // The item must be in this map, since nothing else ends the walk.
    while (*place != item)
        place = &(*place)->next;
    *place = item->next;
    item->before->after = item->after;
    item->after->before = item->before;
    --size_;
}

void MapBase::Grow() {
    bucketCount_ = bucketCount_ ? bucketCount_ * 2 : 4;
    delete[] std::exchange(buckets_, new Link*[bucketCount_]());
    for (Link* item = ends_.after; item != &ends_; item = item->after)
        item->next = std::exchange(BucketOf(item->hash), item);
}

void MapBase::Swap(MapBase& other) noexcept {
    std::swap(ends_, other.ends_);
    std::swap(buckets_, other.buckets_);
    std::swap(bucketCount_, other.bucketCount_);
    std::swap(size_, other.size_);
    for (MapBase* map : {this, &other}) { // the outer items know their map's ends
        // An empty map's ends_ pointed to itself, and the swap carried that address into the other
        // map.
        if (map->size_ == 0)
            map->ends_.before = map->ends_.after = &map->ends_;
        map->ends_.before->after = map->ends_.after->before = &map->ends_;
    }
}

} // namespace engine
