using System.Text.Json;
using System.Text.Json.Serialization;

namespace Kr;

/// <summary>The game's change log: what was changed, and ready-made filters.</summary>
public sealed class KrChangeLogData
{
    private static readonly JsonSerializerOptions options = new()
    {
        IncludeFields = true,
        Converters = { new PlaceConverter() },
    };

    /// <summary>The last id that the makers' tools have given.</summary>
    public long idCount;
    public List<KrChangeLogEntry> changeLogEntries = [];
    public List<KrChangeLogFilterPreset> changeLogFilterPresets = [];

    /// <summary>Null for a text that is no change log.</summary>
    public static KrChangeLogData? Read(string json)
    {
        try { return JsonSerializer.Deserialize<KrChangeLogData>(json, options); }
        catch (JsonException) { return null; }
    }

    /// <summary>Reads {"x": 1, "y": 2, "z": 3}.</summary>
    private sealed class PlaceConverter : JsonConverter<Vector3>
    {
        public override Vector3 Read(ref Utf8JsonReader reader, Type typeToConvert, JsonSerializerOptions options)
        {
            using JsonDocument place = JsonDocument.ParseValue(ref reader);
            return new(Get("x"), Get("y"), Get("z"));

            float Get(string axis) => place.RootElement.TryGetProperty(axis, out JsonElement value) ? value.GetSingle() : 0;
        }

        public override void Write(Utf8JsonWriter writer, Vector3 value, JsonSerializerOptions options)
        {
            writer.WriteStartObject();
            writer.WriteNumber("x", value.X);
            writer.WriteNumber("y", value.Y);
            writer.WriteNumber("z", value.Z);
            writer.WriteEndObject();
        }
    }
}

/// <summary>Filters that are often wanted together.</summary>
public sealed class KrChangeLogFilterPreset
{
    public List<KrChangeLogFilter> filterList = [];
    public string title = "";
}
