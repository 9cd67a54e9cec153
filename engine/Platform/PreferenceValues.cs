/*
 * Holds preferences in three dictionaries, one for each kind of value, and converts them to and
 * from JSON. ToBytes lets the serializer write the public properties, while Read walks the tokens
 * by hand and hands each value to Take, so that a bad one can be passed over. Add merges a second
 * set without replacing what is here.
 */
using System.Globalization;
using System.Text.Json;
using System.Text.Json.Serialization;

namespace Kr.Engine;

/// <summary>The numbers and texts of <see cref="Preferences"/>, as they stand in their file: a JSON object for each kind.</summary>
internal sealed class PreferenceValues
{
    /// <summary>
    /// NaN and the infinities are written as strings; TryName reads them back.
    /// </summary>
    private static readonly JsonSerializerOptions format = new()
    {
        WriteIndented = true, NumberHandling = JsonNumberHandling.AllowNamedFloatingPointLiterals,
    };

    private static readonly JsonReaderOptions lenient = new() { AllowTrailingCommas = true, CommentHandling = JsonCommentHandling.Skip };

    /// <summary>
    /// Utf8JsonReader refuses these three bytes, which some text editors put in front, so Read cuts
    /// them off.
    /// </summary>
    private static ReadOnlySpan<byte> ByteOrderMark => [0xEF, 0xBB, 0xBF];

    /// <summary>
    /// The names of these three properties are the names in the file, and Take compares with them.
    /// Renaming one makes its old values unreadable.
    /// </summary>
    public Dictionary<string, int> Ints { get; } = [];

    public Dictionary<string, float> Floats { get; } = [];

    public Dictionary<string, string> Texts { get; } = [];

    /// <summary>
    /// Looks through all kinds, so a key counts as taken even if its value is of another kind.
    /// </summary>
    public bool Has(string key) => Ints.ContainsKey(key) || Floats.ContainsKey(key) || Texts.ContainsKey(key);

    public void Remove(string key)
    {
        Ints.Remove(key);
        Floats.Remove(key);
        Texts.Remove(key);
    }

    public byte[] ToBytes() => JsonSerializer.SerializeToUtf8Bytes(this, format);

    /// <summary>
    /// Takes each value that can be read, so that one that can't costs no other. Gives what is wrong with the file, or null.
    /// </summary>
    public string? Read(ReadOnlySpan<byte> content)
    {
        if (content.StartsWith(ByteOrderMark)) content = content[ByteOrderMark.Length..];
        var reader = new Utf8JsonReader(content, lenient);
        string? fault = null;
        string kind = "";
        try
        {
            while (reader.Read())
            {
                if (reader.TokenType != JsonTokenType.PropertyName) continue;
                string name = reader.GetString()!;
                reader.Read();
                // An object directly below the root opens a kind, as in "Ints": { "volume": 7 };
                // the names in it then go to Take with that kind. Only the first fault is kept.
                if (reader.CurrentDepth == 1 && reader.TokenType == JsonTokenType.StartObject) kind = name;
                else if (!Take(kind, name, ref reader)) fault ??= $"{name} has no value that can be used.";
            }
            return fault;
        }
        catch (JsonException e) { return e.Message; }
    }

    /// <summary>Adds what another has and this one doesn't.</summary>
    public void Add(PreferenceValues other)
    {
        // Has is asked for each kind: a text "volume" here also keeps out a whole number "volume"
        // from the other.
        foreach ((string key, int value) in other.Ints) if (!Has(key)) Ints[key] = value;
        foreach ((string key, float value) in other.Floats) if (!Has(key)) Floats[key] = value;
        foreach ((string key, string value) in other.Texts) if (!Has(key)) Texts[key] = value;
    }

    private bool Take(string kind, string key, ref Utf8JsonReader reader)
    {
        bool isNumber = reader.TokenType == JsonTokenType.Number, isText = reader.TokenType == JsonTokenType.String;
        // 3.5 or 5000000000 under Ints is refused, not rounded or cut.
        if (kind == nameof(Ints) && isNumber && reader.TryGetInt32(out int whole)) Ints[key] = whole;
        else if (kind == nameof(Floats) && isNumber && reader.TryGetSingle(out float number)) Floats[key] = number;
        else if (kind == nameof(Floats) && isText && TryName(reader.GetString(), out float named)) Floats[key] = named;
        else if (kind == nameof(Texts) && isText) Texts[key] = reader.GetString()!;
        else
        {
            // Moves past a whole nested object or array, so that the names inside aren't taken for
            // preferences.
            reader.Skip();
            return false;
        }
        return true;
    }

    /// <summary>JSON has no number for "NaN" and "Infinity".</summary>
    private static bool TryName(string? text, out float value) => float.TryParse(text, CultureInfo.InvariantCulture, out value);
}
