#pragma once
// Resets of what this device keeps of a player. The stored login is never deleted here.
namespace game {
struct UserSaveData {
    static void DeleteSaveData(bool clearAsset); // everything: another server, a new device's account
    static void DeleteContinueData();            // the player asked for it at the title
    static void ChangeUserDeleteData();          // another account took over
    static void InitContinueData(bool isDeletingFiles);
    static void CreateContinueDeviceSaveData(); // the account comes from elsewhere: all that it owns counts as seen,
    static void LoginProcess();                 // from its next login on
};
}
