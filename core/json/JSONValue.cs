/*
 * Gives callers one type for all JSON values: implicit conversions wrap a C# value, the Is methods
 * test the kind and the As methods unwrap it. On the wrong kind AsArray and AsObject give null,
 * while the others throw an InvalidCastException.
 */
namespace Kr.JSON;

/// <summary>A value of a JSON text. Texts, numbers and truth values convert to it by themselves.</summary>
public abstract partial class JSONValue
{
    private protected JSONValue() { }

    public virtual JSONValue this[int index] => AsArray()![index];

    public virtual JSONValue this[string key] => AsObject()![key];

    public static implicit operator JSONValue(string? value) => new JSONString(value);

    public static implicit operator JSONValue(int value) => new JSONInt(value);

    public static implicit operator JSONValue(double value) => new JSONDouble(value);

    public static implicit operator JSONValue(bool value) => new JSONBool(value);

    public bool IsBoolean() => this is JSONBool;

    public bool IsInt() => this is JSONInt;

    public bool IsDouble() => this is JSONDouble;

    public bool IsString() => this is JSONString;

    public bool AsBool() => ((JSONBool)this).value;

    public int AsInt() => ((JSONInt)this).value;

    public float AsFloat() => (float)AsDouble();

    /// <summary>
    /// JSONReader makes a JSONInt of 2.0, so a caller who expects fractions must be given whole
    /// numbers too.
    /// </summary>
    public double AsDouble() => this is JSONInt whole ? whole.value : ((JSONDouble)this).value;

    public string? AsString() => this is JSONNull ? null : ((JSONString)this).value;

    public JSONArray? AsArray() => this as JSONArray;

    public JSONObject? AsObject() => this as JSONObject;
}
