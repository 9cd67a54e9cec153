/*
 * Lets hashed collections key on enumerations: equality and hash code both come from one integer
 * conversion, so equal keys hash alike.
 */
namespace Kr;

/// <summary>Compares enumeration keys as plain integers.</summary>
public sealed class KrEnumComparer<T> : IEqualityComparer<T> where T : struct, Enum
{
    public static int ToInt(T value) => EnumInt32ToInt.Convert(value);

    public bool Equals(T x, T y) => ToInt(x) == ToInt(y);

    public int GetHashCode(T value) => ToInt(value);
}
