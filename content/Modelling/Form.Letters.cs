namespace Kr.Content.Modelling;

/// <summary>Writing on machines, signs and roads, cut out of the outlines of a typeface.</summary>
public sealed partial class Form
{
    /// <summary>Lower letters can't be read from afar.</summary>
    private const double LeastFromAfar = 0.25;

    /// <summary>Letters of the given height in the plane x, y, facing +z; they start at the frame's origin or are centred on it.</summary>
    /// <param name="slant">How far capitals lean forward, as a share of their height.</param>
    public Form Letters(string text, double height, double slant = 0.12, bool centred = false, SignFace? face = null)
    {
        if (Coarse && height < LeastFromAfar) return this;
        face ??= SignFace.Works;
        var (letters, width) = face.Set(text);
        double start = centred ? -width / 2 : 0;
        foreach (PlacedLetter letter in letters) Fill(face.Cut(letter.Glyph, Coarse), start + letter.At, height, slant);
        return this;
    }

    /// <summary>Letters round a drum that stands at the origin, centred on the side that faces +z.</summary>
    public Form LettersRound(string text, double height, double radius, double slant = 0.12)
    {
        if (Coarse && height < LeastFromAfar) return this;
        var (letters, width) = SignFace.Works.Set(text);
        foreach (PlacedLetter letter in letters)
        {
            FlatLetter shape = SignFace.Works.Cut(letter.Glyph, Coarse);
            float turn = (float)((letter.At + shape.Middle - width / 2) * height / radius);
            Within(Matrix4x4.CreateTranslation(0, 0, (float)radius) * Matrix4x4.CreateRotationY(turn),
                () => Fill(shape, -shape.Middle, height, slant));
        }
        return this;
    }

    /// <param name="x">Where the letter begins, as a share of its height.</param>
    private void Fill(FlatLetter letter, double x, double height, double slant)
    {
        const double Upright = 0.5;   // the height at which a leaning letter stays where it was
        int first = Vertices.Count;
        foreach (Vector2 p in letter.Corners)
            Add(new((float)((x + p.X + (p.Y - Upright) * slant) * height), (float)(p.Y * height), 0), Vector3.UnitZ);
        foreach (var (a, b, c) in letter.Triangles) Triangle(first + a, first + b, first + c);
    }
}
