/*
 * Packs values into a string of bytes and reads them back, keeps the list of records and works on
 * files in the data folder. Values must be read in the order and with the types they were written,
 * as nothing in the bytes tells them apart. Damage shows as an exception, a failed file operation
 * as false.
 */
#include "game/common/local_record.h"
#include "engine/device/files.h"
#include "game/common/android_util.h"
#include <cstring>
#include <stdexcept>

namespace game {
LocalFile& LocalFile::raw(const void* from, size_t size) {
    bytes_.append(static_cast<const char*>(from), size);
    return *this;
}
LocalFile& LocalFile::take(void* to, size_t size) {
    // Subtracting can't wrap, as `at_` never passes the end, whereas `at_ + size` could.
    if (size > bytes_.size() - at_) throw std::out_of_range("end of the file");
    std::memcpy(to, bytes_.data() + at_, size);
    at_ += size;
    return *this;
}
LocalFile& LocalFile::operator<<(const std::string& text) {
    auto length = text.size();
    // A length of 300 becomes 172 (44 with the high bit set, as more follows) and then 2.
    for (; length >= 128; length >>= 7) bytes_ += char((length & 127) | 128);
    bytes_ += char(length);
    bytes_ += text;
    return *this;
}
LocalFile& LocalFile::operator>>(bool& b) {
    char byte;
    take(&byte, 1);
    b = byte != 0;
    return *this;
}
LocalFile& LocalFile::operator>>(std::string& text) {
    size_t length = 0;
    // Starts with the high bit set so that the loop reads at least one byte.
    uint8_t byte = 128;
    for (int shift = 0; byte & 128; shift += 7) {
        // Allows five bytes of length, with shifts 0 to 28.
        if (shift > 28) throw std::length_error("text in the file");
        take(&byte, 1);
        length |= size_t(byte & 127) << shift;
    }
    // substr would silently shorten the text instead of failing.
    if (length > bytes_.size() - at_) throw std::out_of_range("end of the file");
    text = bytes_.substr(at_, length);
    at_ += length;
    return *this;
}

static std::vector<LocalRecords::Operations>& records() {
    // Built on first use, because records enter while static variables are still being set up, in
    // no fixed order across files.
    static std::vector<LocalRecords::Operations> all;
    return all;
}
void LocalRecords::enter(const Operations& record) { records().push_back(record); }
void LocalRecords::Initialize() {
    for (auto& record : records()) record.Initialize();
}
void LocalRecords::DeleteSaveData() {
    for (auto& record : records()) record.DeleteSaveData();
}
void LocalRecords::CreateContinueDeviceSaveData() {
    for (auto& record : records()) record.CreateContinueDeviceSaveData();
}
void LocalRecords::LoginProcess() {
    for (auto& record : records()) record.LoginProcess();
}

namespace local_record {
std::string path(const std::string& name) { return AndroidUtil::GetDatFileSavePath() + "/" + name; }
std::string pathOfFile(const std::string& plainName) { return path(AndroidUtil::ConvertFileNameIfNeed(plainName)); }
bool read(const std::string& path, LocalFile& file) {
    auto bytes = engine::files::read(path);
    // Without a file, the caller's `file` stays as it was.
    if (bytes) file = LocalFile(std::move(*bytes));
    return bool(bytes);
}
bool write(const std::string& path, const LocalFile& file) {
    return !path.empty() && engine::files::write(path, file.bytes());
}
void remove(const std::string& path) {
    if (!path.empty()) engine::files::remove(path);
}
}
}
