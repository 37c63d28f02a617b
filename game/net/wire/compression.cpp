/*
 * Packs and unpacks bzip2 and gzip with libbz2 and zlib. Whole texts are packed in one call into a
 * buffer of the largest possible size, while unpacking goes through a room of 64 KiB, because the
 * final size is not known beforehand. The limits are checked piece by piece, so a small input
 * cannot fill memory or disk first. Bunzip2 serves both bunzip2() and DeCompressZip(), which
 * differ in where the pieces go.
 */
#include "game/net/wire/compression.h"
#include <bzlib.h>
#include <cstdlib>
#include <fstream>
#include <unistd.h>
#include <zlib.h>

namespace game::wire {
[[noreturn]] static void fail(const char* what) { throw std::runtime_error(what); }

std::string bzip2(std::string_view bytes) {
    unsigned length = unsigned(bytes.size() + bytes.size() / 100 + 600); // the most that it can take
    std::string packed(length, '\0');
    // An empty view may hold a null pointer, which libbz2 refuses even for a length of 0.
    auto source = const_cast<char*>(bytes.data() ? bytes.data() : "");
    if (BZ2_bzBuffToBuffCompress(packed.data(), &length, source, unsigned(bytes.size()), 9, 0, 0) != BZ_OK)
        fail("bzip2 could not pack");
    packed.resize(length);
    return packed;
}

namespace {
// Unpacks whatever it is fed and hands the result to `take` in pieces.
class Bunzip2 {
public:
    Bunzip2() {
        if (BZ2_bzDecompressInit(&stream_, 0, 0) != BZ_OK) fail("bzip2 could not start");
    }
    ~Bunzip2() { BZ2_bzDecompressEnd(&stream_); }
    // libbz2's inner state points back to the stream it was started with, so a copy could not be
    // used.
    Bunzip2(const Bunzip2&) = delete;
    // May be called again with the next piece of input; bytes after the end of the packed data are
    // ignored. The room must not be empty.
    template<class Take> void feed(std::string_view bytes, std::span<char> room, Take take) {
        stream_.next_in = const_cast<char*>(bytes.data());
        stream_.avail_in = unsigned(bytes.size());
        bool isFull = true; // more may wait inside as long as the room gets full
        // Input can be used up while output still waits inside. With 150 KiB waiting and a room of
        // 64 KiB, `take` gets 64, 64 and 22 KiB, and the part-filled room ends the loop.
        while (!isOver_ && (stream_.avail_in || isFull)) {
            stream_.next_out = room.data();
            stream_.avail_out = unsigned(room.size());
            int result = BZ2_bzDecompress(&stream_);
            if (result != BZ_OK && result != BZ_STREAM_END) fail("damaged bzip2 data");
            isOver_ = result == BZ_STREAM_END;
            isFull = stream_.avail_out == 0;
            take(std::string_view(room.data(), room.size() - stream_.avail_out));
        }
    }
    bool isOver() const { return isOver_; }

private:
    bz_stream stream_{};
    bool isOver_ = false;
};

void append(std::string& whole, std::string_view piece) {
    // Checked before appending, so the text never grows past the limit.
    if (whole.size() + piece.size() > MaxUnpacked) fail("packed data unpack to too much");
    whole.append(piece);
}
}

std::string bunzip2(std::string_view bytes) {
    std::string whole;
    std::vector<char> room(64 << 10);
    Bunzip2 unpacker;
    unpacker.feed(bytes, room, [&](std::string_view piece) { append(whole, piece); });
    // libbz2 reports no error when input merely stops, so without this a cut text would pass as a
    // whole one.
    if (!unpacker.isOver()) fail("bzip2 data are cut short");
    return whole;
}

// Adding 16 makes zlib write and expect a gzip header instead of its own.
constexpr int gzipWindow = MAX_WBITS + 16;

std::string gzip(std::string_view bytes) {
    z_stream stream{};
    if (deflateInit2(&stream, 6, Z_DEFLATED, gzipWindow, 8, Z_DEFAULT_STRATEGY) != Z_OK) fail("gzip could not start");
    // deflateBound needs the started stream; its size is enough for a single deflate call to
    // finish.
    std::string packed(deflateBound(&stream, bytes.size()), '\0');
    stream.next_in = reinterpret_cast<Bytef*>(const_cast<char*>(bytes.data()));
    stream.avail_in = uInt(bytes.size());
    stream.next_out = reinterpret_cast<Bytef*>(packed.data());
    stream.avail_out = uInt(packed.size());
    bool isDone = deflate(&stream, Z_FINISH) == Z_STREAM_END;
    packed.resize(stream.total_out);
    deflateEnd(&stream);
    // Thrown only after deflateEnd, so the stream's memory is not lost.
    if (!isDone) fail("gzip could not pack");
    return packed;
}

std::string gunzip(std::string_view bytes) {
    z_stream stream{};
    if (inflateInit2(&stream, gzipWindow) != Z_OK) fail("gzip could not start");
    // Frees zlib's memory on each way out, also when fail or append throws.
    std::unique_ptr<z_stream, int (*)(z_stream*)> closed(&stream, inflateEnd);
    stream.next_in = reinterpret_cast<Bytef*>(const_cast<char*>(bytes.data()));
    stream.avail_in = uInt(bytes.size());
    std::string whole;
    std::vector<char> room(64 << 10);
    for (int result = Z_OK; result != Z_STREAM_END;) {
        stream.next_out = reinterpret_cast<Bytef*>(room.data());
        stream.avail_out = uInt(room.size());
        result = inflate(&stream, Z_NO_FLUSH);
        // Cut input ends here too: inflate can go no further and returns Z_BUF_ERROR, so the loop
        // cannot spin.
        if (result != Z_OK && result != Z_STREAM_END) fail("damaged or cut gzip data");
        append(whole, {room.data(), room.size() - stream.avail_out});
    }
    return whole;
}
}

namespace game {
std::filesystem::path MdcStr::DeCompressZip(const std::filesystem::path& path, size_t largest) {
    std::ifstream packed(path, std::ios::binary);
    if (!packed) wire::fail("the packed file cannot be read");
    auto name = path.string() + ".XXXXXX";
    // mkstemp replaces the six X in place and creates the file, so the name is taken. It lies in
    // the packed file's directory.
    int file = mkstemp(name.data());
    if (file < 0) wire::fail("no file can be made beside it");
    close(file);
    try {
        std::ofstream unpacked(name, std::ios::binary);
        std::array<char, 4096> piece;
        std::vector<char> room(64 << 10);
        wire::Bunzip2 unpacker;
        size_t size = 0;
        // The last read usually comes up short and sets the fail bit, so gcount decides and not
        // the stream's state.
        while (!unpacker.isOver() && packed.read(piece.data(), piece.size()).gcount() > 0) {
            unpacker.feed({piece.data(), size_t(packed.gcount())}, room, [&](std::string_view part) {
                size += part.size();
                if (size > largest) wire::fail("the packed file unpacks to too much");
                unpacked.write(part.data(), std::streamsize(part.size()));
            });
        }
        if (!unpacker.isOver()) wire::fail("the packed file is cut short");
        // Shows a full disk while the packed file still exists; it is deleted only after this.
        if (!unpacked.flush()) wire::fail("the unpacked file cannot be written");
    } catch (...) {
        // The output stream was closed when the try block was left, so nothing writes to the file
        // any more.
        std::filesystem::remove(name);
        throw;
    }
    packed.close();
    std::filesystem::remove(path);
    return name;
}
}
