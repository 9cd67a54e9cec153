/*
 * Parses JSON by recursive descent: ReadObject is the way in, ReadValue looks at the next
 * character and hands over to the method for that kind of value, which may call ReadValue again.
 * They share one cursor, position, and each leaves it just behind what it has read. Text after the
 * closing brace of the outermost object is not looked at. Text that ends too soon throws from
 * Next.
 */
using System.Runtime.CompilerServices;
using System.Text;

namespace Kr.JSON;

/// <summary>Reads values from a text, one after the other.</summary>
internal sealed class JSONReader(string text)
{
    /// <summary>
    /// One buffer serves each string in turn; that works because a string is copied out before
    /// another begins.
    /// </summary>
    private readonly StringBuilder read = new();
    private int position;

    /// <summary>
    /// Looks without moving. The exception at the end is also what stops the loops below on text
    /// that is cut off.
    /// </summary>
    private char Next => position < text.Length ? text[position] : throw new IndexOutOfRangeException("Cannot read past the end");

    public JSONObject ReadObject()
    {
        var result = new JSONObject();
        SkipWhiteSpaces();
        Expect('{');
        SkipWhiteSpaces();
        while (Next != '}')
        {
            // SkipSeparator stops right behind a comma, so the spaces before the next key are
            // still to be skipped.
            SkipWhiteSpaces();
            string key = ReadString();
            SkipWhiteSpaces();
            Expect(':');
            SkipWhiteSpaces();
            result.Add(key, ReadValue());
            SkipSeparator();
        }
        position++;
        return result;
    }

    private JSONArray ReadArray()
    {
        var result = new JSONArray();
        Expect('[');
        SkipWhiteSpaces();
        while (Next != ']')
        {
            SkipWhiteSpaces();
            result.Add(ReadValue());
            SkipSeparator();
        }
        position++;
        return result;
    }

    /// <summary>
    /// Expects the cursor on the value's first character; callers skip the spaces before it.
    /// </summary>
    private JSONValue ReadValue()
    {
        RuntimeHelpers.EnsureSufficientExecutionStack(); // a text of nothing but brackets fails instead of ending the game
        switch (Next)
        {
            case '"': return ReadString();
            case '{': return ReadObject();
            case '[': return ReadArray();
            case 't': return Expect("true", true);
            case 'f': return Expect("false", false);
            case 'n': return Expect("null", JSONNull.Null);
        }
        int start = position;
        double number = ReadNumber();
        // ReadNumber gives 0 both for "0" and for no number, so only an unmoved cursor tells that
        // nothing was there.
        if (position == start) throw new JSONParseException("a value", Next.ToString());
        // The value decides, not the spelling: 2.0 and 2e0 become the int 2, 2.5 a double.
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
        position++;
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

    /// <summary>Takes digits, a point and an exponent as long as they come; nothing of them gives 0.</summary>
    private double ReadNumber()
    {
        bool isNegative = Next is '-' or '\u2212';
        if (isNegative) position++;
        // The weight shrinks tenfold with each digit behind the point: 1.25 is 1 + 0.1 * 2 + 0.01
        // * 5.
        double value = 0, weight = 1;
        bool isFraction = false;
        while (Next is >= '0' and <= '9' or '.' or 'e' or 'E')
        {
            char c = Take();
            if (c == '.') isFraction = true;
            else if (c is 'e' or 'E')
            {
                // The exponent is read by the same method, so it may have a minus of its own:
                // 15e-1 is 15 * 0.1. That call takes the remaining digits, hence the break.
                value *= Math.Pow(10, Math.Truncate(ReadNumber()));
                break;
            }
            else if (isFraction) value += (weight *= 0.1) * (c - '0');
            else value = value * 10 + (c - '0');
        }
        return isNegative ? -value : value;
    }

    private void SkipWhiteSpaces()
    {
        while (char.IsWhiteSpace(Next)) position++;
    }

    private void SkipSeparator()
    {
        SkipWhiteSpaces();
        if (Next == ',') position++;
    }

    private char Take()
    {
        char c = Next;
        position++;
        return c;
    }

    private void Expect(char expected)
    {
        char actual = Take();
        if (actual != expected) throw new JSONParseException(expected.ToString(), actual.ToString());
    }

    /// <summary>
    /// Compares character by character: "trap" fails at the 'a', where 'u' is expected.
    /// </summary>
    private JSONValue Expect(string word, JSONValue meaning)
    {
        foreach (char c in word) Expect(c);
        return meaning;
    }
}
