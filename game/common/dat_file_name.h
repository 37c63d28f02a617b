#pragma once
// The game's files and cache folders on the device. Each is asked for by its kind; what lies on the device carries
// another name, and the plain one serves only to find the files of an older installation. A LocalRecord names its own.
#include <cstdint>
#include <string>

namespace game {
struct DatFileName {
    enum FILE_NAME : int32_t {
        SCRIPT_SAVE,
        PURCHASE_BY_BANK_REQUEST_SAVE,
        BATTLE_USE_CONTINUE_REQUEST_SAVE,
        BATTLE_COMMAND_SPELL_REQUEST_SAVE,
        MASTER_DATA_CHECK,
        MASTER_DATA_LIST,
        MASTER_DATA,
        AUTHSAVE,
        AUTHSAVE_2,
        SIGNUP_SAVE,
        SERVER_SAVE,
        FRIENDCODE_SAVE,
        PAYMENT_SAVE,
        PAYMENT_TIME_SAVE,
        USER_MISSION_PROG_SAVE_EVENTID,
        USER_MISSION_PROG_SAVE_EVENTID_SLOT,
        USER_MISSION_NEW_SAVE,
        SUM, // no file
        MASTER_DATA_PB_LIST,
        MASTER_DATA_PB,
        CODE_PATCH
    };
    // On the device; empty for what is no file. Some names have places for an event's id and more.
    static std::string getFileName(FILE_NAME kind);
    static std::string getFileName(FILE_NAME kind, int64_t number);
    static std::string getFileName(FILE_NAME kind, int32_t first, int32_t second);
    static std::string getFileNameNotConverted(FILE_NAME kind);
};

struct CacheFolderName {
    enum FOLDER_NAME : int32_t { ASSET, MASTER_DATA, PAYMENT_HISTORYS };
    static std::string getFolderName(FOLDER_NAME kind);
    static std::string getFolderNameNotConverted(FOLDER_NAME kind);
    static std::string convertFolderName(std::string_view plainName); // empty for another one
};
}
