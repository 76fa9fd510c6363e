// Parts of a panel's list that fold out when their button is tapped.
#pragma once

void FoldPart(Node& part); // out, and then in sight, or in again
