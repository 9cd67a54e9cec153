namespace Kr.Content.Cargo;

/// <summary>
/// Kinds of cargo that share their shapes. A new kind is a row in its family, or a family in a file of its own, which its
/// <see cref="CargoAttribute{T}"/> makes known.
/// </summary>
public abstract class CargoFamily
{
    public abstract Good[] Kinds { get; }
}
