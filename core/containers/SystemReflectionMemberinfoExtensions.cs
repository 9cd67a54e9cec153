/*
 * Reads, writes and inspects a member through one set of calls, taking the field or the property
 * route by the member's runtime type. Any other kind, such as a method, ends in
 * NotSupportedException, and so does null.
 */
using System.Reflection;

namespace Kr;

/// <summary>Treats fields and properties alike.</summary>
[Unused]
public static class SystemReflectionMemberinfoExtensions
{
    public static Type GetMemberType(this MemberInfo? member) => member switch
    {
        FieldInfo field => field.FieldType,
        PropertyInfo property => property.PropertyType,
        _ => throw new NotSupportedException(),
    };

    public static object? GetMemberValue(this MemberInfo? member, object? obj, object?[]? index = null) => member switch
    {
        FieldInfo field => field.GetValue(obj),
        PropertyInfo property => property.GetValue(obj, index),
        _ => throw new NotSupportedException(),
    };

    /// <summary>
    /// The value comes before the object, the reverse of reflection's own SetValue; both are plain
    /// objects, so swapped arguments would still compile.
    /// </summary>
    public static void SetMemberValue(this MemberInfo? member, object? value, object? obj, object?[]? index = null)
    {
        if (member is FieldInfo field) field.SetValue(obj, value);
        else if (member is PropertyInfo property) property.SetValue(obj, value, index);
        else throw new NotSupportedException();
    }

    /// <summary>
    /// A property has no static flag of its own, so its public getter is asked, else its public
    /// setter; with neither the answer is false.
    /// </summary>
    public static bool IsMemberStatic(this MemberInfo? member) => member switch
    {
        FieldInfo field => field.IsStatic,
        PropertyInfo property => (property.GetGetMethod() ?? property.GetSetMethod())?.IsStatic ?? false,
        _ => throw new NotSupportedException(),
    };
}
