namespace Kr.Content.Modelling;

/// <summary>
/// A level oval of a body, at a height: `X` is its middle's distance forward, `Deep` and `Wide` are half its depth and width.
/// </summary>
/// <param name="Z">Its middle's distance to the right.</param>
/// <param name="Tilt">Metres by which it rises for each metre forward.</param>
public readonly record struct CrossSection(double Y, double X, double Deep, double Wide, double Z = 0, double Tilt = 0)
{
    /// <summary>How little open sky it sees, from 0 to 1: below a chin, or where cloth lies double.</summary>
    public double Shade { get; init; }

    /// <summary>How deep cloth falls into folds there, from 0 to 1. Only the light shows them.</summary>
    public double Folds { get; init; }

    public static implicit operator CrossSection((double Y, double X, double Deep, double Wide) oval) =>
        new(oval.Y, oval.X, oval.Deep, oval.Wide);

    public bool IsPoint => Deep <= 0;

    /// <summary>The same oval, whatever the light makes of it.</summary>
    public bool IsAt(CrossSection other) => this with { Shade = other.Shade, Folds = other.Folds } == other;

    /// <summary>A place on its edge: 0 degrees is the front, 90 the right.</summary>
    public Point At(double degrees, double proud = 0)
    {
        var (sin, cos) = Math.SinCos(double.DegreesToRadians(degrees));
        double ahead = (Deep + proud) * cos;
        return (X + ahead, Y + ahead * Tilt, Z + (Wide + proud) * sin);
    }

    /// <summary>The same oval, larger or smaller all round by so many metres.</summary>
    public CrossSection Grown(double by) => this with { Deep = Deep + by, Wide = Wide + by };
}
