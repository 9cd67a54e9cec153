/*
 * Walks a tree of values depth first and sends its text piece by piece to an IWriter. Write picks
 * the form by type and is called again by WriteObject and WriteArray, which frame their items with
 * Open, BeginItem and Close. These share the depth, which Open raises and Close lowers, so the two
 * must be called in pairs.
 */
using Kr.IO;

namespace Kr.JSON;

/// <summary>Writes values, either without any white space or with a line for each and tabs in front.</summary>
internal sealed class JSONWriter(IWriter writer, bool pretty)
{
    private int depth;

    public void Write(JSONValue value)
    {
        switch (value)
        {
            case JSONBool truth: writer.Write(truth.value ? "true" : "false"); break;
            case JSONInt whole: writer.Write(whole.value); break;
            case JSONDouble number: writer.Write((float)number.value); break;
            case JSONString { value: { } text }: WriteString(text); break;
            case JSONArray array: WriteArray(array); break;
            case JSONObject members: WriteObject(members); break;
            // Met when a lazy value is itself given to Write; the indexers used below have already
            // replaced those in objects and arrays.
            case JSONLazyValue lazy: Write(lazy.ReplaceWithValue()); break;
            // JSONNull ends here, and so does a JSONString whose value is null.
            default: writer.Write("null"); break;
        }
    }

    private void WriteObject(JSONObject members)
    {
        Open('{');
        for (int i = 0; i < members.Count; i++)
        {
            BeginItem(i);
            WriteString(members.Keys[i]);
            writer.Write(pretty ? ": " : ":");
            Write(members[members.Keys[i]]);
        }
        Close('}');
    }

    private void WriteArray(JSONArray array)
    {
        Open('[');
        for (int i = 0; i < array.Count; i++)
        {
            BeginItem(i);
            Write(array[i]);
        }
        Close(']');
    }

    private void Open(char bracket)
    {
        writer.Write(bracket);
        depth++;
        if (pretty) writer.Write('\n');
    }

    private void BeginItem(int index)
    {
        if (index > 0) writer.Write(pretty ? ",\n" : ",");
        Indent();
    }

    private void Close(char bracket)
    {
        // Lowered before the indent, so that the bracket stands one tab less deep than its items:
        // a pretty [1] becomes three lines, of which only the middle one has a tab.
        depth--;
        if (pretty) writer.Write('\n');
        Indent();
        writer.Write(bracket);
    }

    private void Indent()
    {
        for (int i = 0; pretty && i < depth; i++) writer.Write('\t');
    }

    private void WriteString(string text)
    {
        writer.Write('"');
        foreach (char c in text) WriteCharacter(c);
        writer.Write('"');
    }

    private void WriteCharacter(char c)
    {
        string? escape = c switch
        {
            '"' => "\\\"", '\\' => @"\\", '/' => @"\/", '\b' => @"\b", '\t' => @"\t", '\n' => @"\n", '\f' => @"\f", '\r' => @"\r",
            _ => null,
        };
        if (escape is null) writer.Write(c);
        else writer.Write(escape);
    }
}
