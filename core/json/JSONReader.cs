/*
 * Turns a text into JSONValue objects by recursive descent. Parse begins at the outermost object,
 * ReadValue picks a method by the next character, and ReadMembers and ReadElements call it again
 * for what they hold. Depth counts nested objects and arrays from 0; beyond the limit PassOver
 * leaves a JSONLazyValue, whose ReplaceWithValue later starts a new reader at the same place. They
 * share the one position of the ICharReader, so a method must leave it just behind what it has
 * read.
 */
using System.Runtime.CompilerServices;
using System.Text;
using Kr.IO;

namespace Kr.JSON;

/// <summary>Reads values from a text, one after the other.</summary>
/// <param name="reader">The text.</param>
/// <param name="deepest">What lies deeper is passed over until somebody asks for it.</param>
internal sealed class JSONReader(ICharReader reader, int deepest = int.MaxValue)
{
    /// <summary>
    /// One buffer serves all strings, as ReadString clears it at the start and never runs within
    /// itself.
    /// </summary>
    private readonly StringBuilder read = new();

    private char Next => reader.PeekChar();

    /// <param name="reader">The text, whose outermost value must be an object.</param>
    /// <param name="parseLazy">Reads the values within the object only when they are asked for.</param>
    public static JSONObject Parse(ICharReader reader, bool parseLazy = false)
    {
        ArgumentNullException.ThrowIfNull(reader);
        // The outermost object has depth 0, so even a limit of 0 reads its members; only objects
        // and arrays within it are left lazy.
        return new JSONReader(reader, parseLazy ? 0 : int.MaxValue).ReadMembers(0);
    }

    private JSONValue ReadObject(int depth) => depth > deepest ? PassOver(depth, ReadMembers) : ReadMembers(depth);

    private JSONLazyValue PassOver(int depth, Func<int, JSONValue> read)
    {
        int start = reader.Position;
        // The value is read in full and thrown away, since this is how its end is found; a
        // malformed one therefore fails here already.
        read(depth);
        return JSONLazyValue.Get(reader, start);
    }

    private JSONObject ReadMembers(int depth)
    {
        var result = new JSONObject();
        SkipWhiteSpaces();
        Expect('{');
        SkipWhiteSpaces();
        while (Next != '}')
        {
            // SkipSeparator stops right behind a comma, so the space in front of the next key is
            // skipped here.
            SkipWhiteSpaces();
            string key = ReadString();
            SkipWhiteSpaces();
            Expect(':');
            SkipWhiteSpaces();
            result.Add(key, ReadValue(depth));
            SkipSeparator();
        }
        reader.SkipChar();
        return result;
    }

    private JSONValue ReadArray(int depth) => depth > deepest ? PassOver(depth, ReadElements) : ReadElements(depth);

    private JSONArray ReadElements(int depth)
    {
        var result = new JSONArray();
        Expect('[');
        SkipWhiteSpaces();
        while (Next != ']')
        {
            SkipWhiteSpaces();
            result.Add(ReadValue(depth));
            SkipSeparator();
        }
        reader.SkipChar();
        return result;
    }

    /// <param name="depth">How deep the value lies in others.</param>
    public JSONValue ReadValue(int depth)
    {
        RuntimeHelpers.EnsureSufficientExecutionStack(); // a text of nothing but brackets fails instead of ending the game
        switch (Next)
        {
            case '"': return depth > deepest ? PassOver(depth, _ => ReadString()) : ReadString();
            case '{': return ReadObject(depth + 1);
            case '[': return ReadArray(depth + 1);
            case 't': return Expect("true", true);
            case 'f': return Expect("false", false);
            case 'n': return Expect("null", JSONNull.Null);
        }
        int start = reader.Position;
        double number = DoubleParser.ReadNumber(reader);
        // ReadNumber gives 0 without moving when no number is there, so the position is what tells
        // a real 0 from a stray character.
        if (reader.Position == start) throw new JSONParseException("a value", Next.ToString());
        // The value decides, not the spelling: 2.0 leaves no remainder and becomes a JSONInt,
        // while 1.5 leaves 0.5 and becomes a JSONDouble.
        return number % 1 == 0 ? new JSONInt((int)number) : new JSONDouble(number);
    }

    private string ReadString()
    {
        Expect('"');
        read.Clear();
        while (Next != '"')
        {
            char c = Take();
            if (c == '\\') ReadEscape();
            else read.Append(c);
        }
        reader.SkipChar();
        return read.ToString();
    }

    /// <summary>Drops escapes that mean nothing.</summary>
    private void ReadEscape()
    {
        char c = Take();
        if (c is '"' or '\\' or '/') read.Append(c);
        else if (c == 'b') read.Append('\b');
        else if (c == 'f') read.Append('\f');
        else if (c == 'n') read.Append('\n');
        else if (c == 'r') read.Append('\r');
        else if (c == 't') read.Append('\t');
        else if (c == 'u') read.Append((char)(ReadHexDigit() << 12 | ReadHexDigit() << 8 | ReadHexDigit() << 4 | ReadHexDigit()));
    }

    private int ReadHexDigit()
    {
        char c = Take();
        return char.IsAsciiHexDigit(c)
            ? Convert.ToInt32(c.ToString(), 16)
            : throw new JSONParseException("value between a and f", c.ToString());
    }

    private void SkipWhiteSpaces() => reader.SkipWhiteSpaces();

    private void SkipSeparator()
    {
        SkipWhiteSpaces();
        if (Next == ',') reader.SkipChar();
    }

    private char Take() => reader.ReadChar();

    private void Expect(char expected)
    {
        char actual = Take();
        if (actual != expected) throw new JSONParseException(expected.ToString(), actual.ToString());
    }

    private JSONValue Expect(string word, JSONValue meaning)
    {
        foreach (char c in word) Expect(c);
        return meaning;
    }
}
