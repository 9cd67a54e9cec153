namespace Kr;

/// <summary>An axis that controls on the screen push.</summary>
public sealed class KrVirtualAxis(string name)
{
    [Unused] public string Name { get; } = name;

    public float Value { get; set => field = Math.Clamp(value, -1, 1); }
}
