#include "engine/service/Wire.h"

#include <algorithm>

#include "engine/log/Log.h"

namespace {
enum Code { None, False, True, Int, Float, Text, Point, Place, Raw, List };
constexpr int DEEPEST = 8;  // lists in lists
constexpr size_t LONGEST = 1 << 20;

std::vector<Wire::RecordForm>& Forms() {
    static std::vector<Wire::RecordForm> forms;
    return forms;
}

void WriteSized(ByteWriter& out, std::span<const uint8_t> bytes) {
    out.Int32(int(bytes.size()));
    out.Raw(bytes);
}

void WriteList(ByteWriter& out, const Values& values);

struct Writer {
    ByteWriter& out;

    void operator()(std::monostate) { out.Byte(None); }
    void operator()(bool value) { out.Byte(value ? True : False); }
    void operator()(int value) { Begin(Int).Int32(value); }
    void operator()(float value) { Begin(Float).Float(value); }
    void operator()(Vector2 value) { Begin(Point).Point(value); }
    void operator()(Vector3 value) {
        Begin(Place).Point(value);
        out.Float(value.z);
    }
    void operator()(const Bytes& value) { WriteSized(Begin(Raw), value); }
    void operator()(const Values& value) { WriteList(Begin(List), value); }
    void operator()(const std::string& value) {
        WriteSized(Begin(Text), {reinterpret_cast<const uint8_t*>(value.data()), value.size()});
    }
    void operator()(const RecordValue& value) {
        auto form = std::ranges::find(Forms(), value.type, &Wire::RecordForm::type);
        if (form == Forms().end()) return Fail(std::string("of type ") + value.type.name() + " has no code");
        ByteWriter record;
        form->write(record, value.record.get());
        if (record.HasFailed())
            return Fail("of code " + std::to_string(form->code) + " holds a number out of range");
        WriteSized(Begin(form->code), record.Written());
    }

    ByteWriter& Begin(int code) {
        out.Byte(code);
        return out;
    }
    void Fail(const std::string& why) {
        if (!out.HasFailed()) Log::Error("Wire: a record " + why);
        out.Fail();
    }
};

void WriteList(ByteWriter& out, const Values& values) {
    out.Int32(int(values.size()));
    for (const Value& value : values) std::visit(Writer{out}, value.data);
}

std::span<const uint8_t> ReadSized(ByteReader& in) { return in.Raw(uint32_t(in.Int32())); }

Values ReadList(ByteReader& in, int depth);

Value ReadRecord(ByteReader& in, int code) {
    auto form = std::find_if(Forms().begin(), Forms().end(), [&](auto& f) { return f.code == code; });
    ByteReader bytes(ReadSized(in));
    Value value;
    if (form != Forms().end() && !in.HasFailed()) value.data = RecordValue{form->type, form->read(bytes)};
    if (value.IsEmpty() || bytes.HasFailed() || bytes.Left() > 0) in.Fail();
    return value;
}

Value ReadValue(ByteReader& in, int depth) {
    switch (int code = in.Byte()) {
        case None:
            return {};
        case False:
            return false;
        case True:
            return true;
        case Int:
            return in.Int32();
        case Float:
            return in.Float();
        case Point:
            return in.Point();
        case Place: {
            Vector2 flat = in.Point();
            return Vector3(flat, in.Float());
        }
        case Text: {
            auto bytes = ReadSized(in);
            return std::string(bytes.begin(), bytes.end());
        }
        case Raw: {
            auto bytes = ReadSized(in);
            return Bytes(bytes.begin(), bytes.end());
        }
        case List:
            return ReadList(in, depth + 1);
        default:
            return ReadRecord(in, code);
    }
}

Values ReadList(ByteReader& in, int depth) {
    uint32_t count = uint32_t(in.Int32());
    if (depth > DEEPEST || count > in.Left()) in.Fail();
    Values values;
    values.reserve(std::min(count, 8u));  // the count may be a lie
    for (uint32_t i = 0; i < count && !in.HasFailed(); ++i) values.push_back(ReadValue(in, depth));
    return values;
}
}  // namespace

void Wire::Register(RecordForm form) {
    std::erase_if(Forms(), [&](auto& other) { return other.code == form.code; });
    Forms().push_back(std::move(form));
}

std::optional<Bytes> Wire::Write(const Values& values) {
    ByteWriter out;
    WriteList(out, values);
    if (out.HasFailed()) return {};
    return out.Written();
}

size_t Wire::SizeOf(const Value& value) {
    ByteWriter out;
    out.Int32(1);  // the length of a list with nothing else in it
    std::visit(Writer{out}, value.data);
    return out.HasFailed() ? 0 : out.Written().size();
}

std::optional<Values> Wire::Read(std::span<const uint8_t> bytes) {
    if (bytes.size() > LONGEST) return {};
    ByteReader in(bytes);
    Values values = ReadList(in, 0);
    if (in.HasFailed() || in.Left() > 0) return {};
    return values;
}
