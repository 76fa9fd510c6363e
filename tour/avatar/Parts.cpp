/*
 * Gives the tours of the avatars as a list of names and functions. The functions are declared here
 * by hand, so each signature has to match its definition elsewhere, or the program doesn't link.
 */
#include "tour/Parts.h"

void TourAvatar(Tour& tour);
void TourAvatarEditor(Tour& tour);
void TourCharacter(Tour& tour);
void TourFaces(Tour& tour);
void TourRoleNew(Tour& tour);
void TourForms(Tour& tour);
void TourOlderForm(Tour& tour);
void TourSmallForms(Tour& tour);
void TourOlderEditor(Tour& tour);
void TourRoleStage(Tour& tour);

TourParts AvatarParts() {
    return {
        {"character", &TourCharacter},        {"avatar", &TourAvatar},
        {"avatar-editor", &TourAvatarEditor}, {"faces", &TourFaces},
        {"role-new", &TourRoleNew},           {"role-stage", &TourRoleStage},
        {"older-editor", &TourOlderEditor},   {"avatar-forms", &TourForms},
        {"older-form", &TourOlderForm},       {"small-forms", &TourSmallForms},
    };
}
