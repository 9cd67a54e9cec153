namespace Kr.Content.World;

/// <summary>Makes a location known to the game: <c>[assembly: Place&lt;OldYard&gt;]</c> stands in the file of each.</summary>
[AttributeUsage(AttributeTargets.Assembly, AllowMultiple = true)]
public abstract class PlaceAttribute : Attribute
{
    public abstract Place Create();
}

/// <inheritdoc/>
public sealed class PlaceAttribute<T> : PlaceAttribute where T : Place, new()
{
    public override Place Create() => new T();
}
