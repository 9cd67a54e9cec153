namespace Kr.Content.World;

/// <summary>An oblong on a location as seen from its street, in metres.</summary>
public readonly record struct Plot(float Left, float Near, float Right, float Far)
{
    public Vector2 Middle => new((Left + Right) / 2, (Near + Far) / 2);

    public Vector2 Size => new(Right - Left, Far - Near);
}
