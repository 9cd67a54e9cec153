namespace Kr.Content.Cargo;

/// <summary>Makes a family of cargo known to the game: <c>[assembly: Cargo&lt;Pallets&gt;]</c> stands in the file of each.</summary>
[AttributeUsage(AttributeTargets.Assembly, AllowMultiple = true)]
public abstract class CargoAttribute : Attribute
{
    public abstract CargoFamily Create();
}

/// <inheritdoc/>
public sealed class CargoAttribute<T> : CargoAttribute where T : CargoFamily, new()
{
    public override CargoFamily Create() => new T();
}
