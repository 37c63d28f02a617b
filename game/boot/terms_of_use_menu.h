#pragma once
// Which version of the terms the player has accepted on this device.
namespace game {
struct TermsOfUseMenu {
    static bool isDue(); // there is a newer one
    static void Save();  // he accepted the present one
};
}
