using Kr.IO;

namespace Kr.JSON;

/// <summary>Reads and writes JSON texts.</summary>
public static class JSONUtilities
{
    /// <summary>The text's outermost value must be an object. Forgives missing commas.</summary>
    public static JSONObject Parse(string source) => JSONReader.Parse(new StringCharReader().Init(source));

    /// <summary>Writes a value as UTF-8; the stream stays open.</summary>
    public static void ToStream(JSONValue jsonValue, Stream stream, bool pretty = false)
    {
        using var writer = new StreamTextWriter(stream);
        new JSONWriter(writer, pretty).Write(jsonValue);
    }
}
