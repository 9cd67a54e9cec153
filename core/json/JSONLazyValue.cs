using Kr.IO;

namespace Kr.JSON;

/// <summary>
/// An object, an array or a text that has been passed over. It is read when somebody asks for it, for which the reader must still hold the
/// same text.
/// </summary>
internal sealed class JSONLazyValue : JSONValue
{
    private readonly ICharReader charReader;
    private readonly int startIndex;

    private JSONLazyValue(ICharReader reader, int start) => (charReader, startIndex) = (reader, start);

    public static JSONLazyValue Get(ICharReader reader, int start) => new(reader, start);

    /// <summary>What lies within the value may again be lazy.</summary>
    public JSONValue ReplaceWithValue()
    {
        charReader.Position = startIndex;
        return new JSONReader(charReader, deepest: 0).ReadValue(-1);
    }
}
