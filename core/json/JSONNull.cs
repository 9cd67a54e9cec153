/*
 * Stands for null as one shared instance, which the private constructor ensures.
 */
namespace Kr.JSON;

public sealed class JSONNull : JSONValue
{
    public static readonly JSONNull Null = new();

    private JSONNull() { }
}
