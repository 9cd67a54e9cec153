using System.Diagnostics.CodeAnalysis;

namespace Kr.Engine;

/// <summary>Something that can be destroyed while others still hold it. From then on it equals null.</summary>
public abstract class EngineObject
{
    public virtual string Name { get; set; } = "";

    public bool IsDestroyed { get; internal set; }

    public static bool operator ==(EngineObject? a, EngineObject? b) =>
        ReferenceEquals(a, b) || IsMissing(a) && IsMissing(b);

    public static bool operator !=(EngineObject? a, EngineObject? b) => !(a == b);

    public static implicit operator bool([NotNullWhen(true)] EngineObject? thing) => !IsMissing(thing);

    // Dictionaries keep finding an entry by its destroyed key, so that it can be taken out.
    public override bool Equals(object? other) => ReferenceEquals(this, other);

    public override int GetHashCode() => System.Runtime.CompilerServices.RuntimeHelpers.GetHashCode(this);

    public override string ToString() => $"{Name} ({GetType().Name})";

    private static bool IsMissing([NotNullWhen(false)] EngineObject? thing) => thing is null || thing.IsDestroyed;
}
