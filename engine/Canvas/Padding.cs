namespace Kr.Engine;

/// <summary>Margins inside a rectangle, in whole canvas units.</summary>
public record struct Padding(int Left, int Right, int Top, int Bottom)
{
    public Padding(int all) : this(all, all, all, all) { }

    public readonly int Across => Left + Right;

    public readonly int Down => Top + Bottom;
}
