namespace Kr.Editor;

/// <summary>Makers' tools show the field as a set of flags.</summary>
[AttributeUsage(AttributeTargets.Field | AttributeTargets.Property)]
public sealed class FlagEnum(Type propType) : Attribute
{
    [Unused] public readonly Type propType = propType;
}

/// <summary>Makers' tools leave the values out, or offer only them.</summary>
[AttributeUsage(AttributeTargets.Field | AttributeTargets.Property)]
public sealed class FilteredEnum(bool excluded, params object[] values) : Attribute
{
    [Unused] public readonly bool excluded = excluded;
    [Unused] public readonly object[] values = values;

    public FilteredEnum(params object[] values) : this(excluded: true, values) { }
}

/// <summary>Makers' tools leave these values out.</summary>
[AttributeUsage(AttributeTargets.Field | AttributeTargets.Property)]
public sealed class EnumExclude(params int[] excludeValues) : Attribute
{
    [Unused] public readonly int[] excludeValues = excludeValues;
}

/// <summary>Makers' tools show the number as one of these names.</summary>
[AttributeUsage(AttributeTargets.Field | AttributeTargets.Property)]
public sealed class KrEnumInspector(Type enumType) : Attribute
{
    [Unused] public Type EnumType { get; } = enumType;
}

/// <summary>A field of the road network that the traffic tools edit.</summary>
[AttributeUsage(AttributeTargets.Field | AttributeTargets.Property)]
public sealed class TESInspector(bool visible = false) : Attribute
{
    [Unused] public readonly bool visible = visible;
}

/// <summary>An object may differ from its template in this field.</summary>
[AttributeUsage(AttributeTargets.Field | AttributeTargets.Property)]
public sealed class SkipPrefabCheck : Attribute;
