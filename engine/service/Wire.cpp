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

bool WriteList(ByteWriter& out, const Values& values);

struct Writer {
    ByteWriter& out;

    bool operator()(std::monostate) { return Head(None); }
    bool operator()(bool value) { return Head(value ? True : False); }
    bool operator()(int value) { return Head(Int), out.Int32(value), true; }
    bool operator()(float value) { return Head(Float), out.Float(value), true; }
    bool operator()(Vector2 value) { return Head(Point), out.Point(value), true; }
    bool operator()(Vector3 value) { return Head(Place), out.Point(value), out.Float(value.z), true; }
    bool operator()(const Bytes& value) { return Head(Raw), WriteSized(out, value), true; }
    bool operator()(const Values& value) { return Head(List) && WriteList(out, value); }
    bool operator()(const std::string& value) {
        Head(Text);
        WriteSized(out, {reinterpret_cast<const uint8_t*>(value.data()), value.size()});
        return true;
    }
    bool operator()(const RecordValue& value) {
        auto form =
            std::find_if(Forms().begin(), Forms().end(), [&](auto& f) { return f.type == value.type; });
        if (form == Forms().end()) {
            Log::Error(std::string("Wire: a record of type ") + value.type.name() + " has no code");
            return false;
        }
        ByteWriter record;
        form->write(record, value.record.get());
        if (record.HasFailed())
            Log::Error("Wire: a record of code " + std::to_string(form->code) +
                       " holds a number out of range");
        Head(form->code);
        WriteSized(out, record.Written());
        return !record.HasFailed();
    }
    bool Head(int code) { return out.Byte(code), true; }
};

bool WriteList(ByteWriter& out, const Values& values) {
    out.Int32(int(values.size()));
    return std::all_of(values.begin(), values.end(),
                       [&](const Value& value) { return std::visit(Writer{out}, value.data); });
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
    if (!WriteList(out, values)) return {};
    return out.Written();
}

size_t Wire::SizeOf(const Value& value) { return Write({value}).value_or(Bytes{}).size(); }

std::optional<Values> Wire::Read(std::span<const uint8_t> bytes) {
    if (bytes.size() > LONGEST) return {};
    ByteReader in(bytes);
    Values values = ReadList(in, 0);
    if (in.HasFailed() || in.Left() > 0) return {};
    return values;
}
