namespace Kr.Editor;

/// <summary>Makers' tools show the field as a set of flags.</summary>
[Unused]
[AttributeUsage(AttributeTargets.Field | AttributeTargets.Property)]
public sealed class FlagEnum(Type propType) : Attribute
{
    public readonly Type propType = propType;
}

/// <summary>Makers' tools leave the values out, or offer only them.</summary>
[Unused]
[AttributeUsage(AttributeTargets.Field | AttributeTargets.Property)]
public sealed class FilteredEnum(bool excluded, params object[] values) : Attribute
{
    public readonly bool excluded = excluded;
    public readonly object[] values = values;

    public FilteredEnum(params object[] values) : this(excluded: true, values) { }
}

/// <summary>Makers' tools leave these values out.</summary>
[Unused]
[AttributeUsage(AttributeTargets.Field | AttributeTargets.Property)]
public sealed class EnumExclude(params int[] excludeValues) : Attribute
{
    public readonly int[] excludeValues = excludeValues;
}

/// <summary>Makers' tools show the number as one of these names.</summary>
[Unused]
[AttributeUsage(AttributeTargets.Field | AttributeTargets.Property)]
public sealed class KrEnumInspector(Type enumType) : Attribute
{
    public Type EnumType { get; } = enumType;
}

/// <summary>A field of the road network that the traffic tools edit.</summary>
[Unused]
[AttributeUsage(AttributeTargets.Field | AttributeTargets.Property)]
public sealed class TESInspector(bool visible = false) : Attribute
{
    public readonly bool visible = visible;
}

/// <summary>An object may differ from its template in this field.</summary>
[Unused]
[AttributeUsage(AttributeTargets.Field | AttributeTargets.Property)]
public sealed class SkipPrefabCheck : Attribute;
