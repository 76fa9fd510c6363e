// The kinds of nodes that timelines have: see NodeTypeMapper.
#pragma once

void RegisterTimelineNodes();
