namespace Kr.JSON;

// What the delivered game never uses.
public partial class JSONValue
{
    [Unused] public bool IsNull() => this is JSONNull;

    [Unused] public bool IsFloat() => this is JSONDouble;

    [Unused] public bool IsArray() => this is JSONArray;

    [Unused] public bool IsObject() => this is JSONObject;
}
