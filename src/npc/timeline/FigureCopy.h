// CopyFigure: a copy of somebody, or of a thing, that only shows: nothing steers it, and nobody can use it. It stands
// where they stand.
#pragma once

Ref<Node> CopyFigure(const Node& original);
