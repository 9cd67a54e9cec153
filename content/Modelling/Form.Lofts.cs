/*
 * Builds a skin round a stack of cross-sections. Loft puts the levels in rising order and adds a
 * ring of vertices for each, with normals from NormalOf that Folded tilts; Join then fills the gap
 * between neighbouring rings. The rings must follow each other unbroken in Vertices, as Join finds
 * corners by index alone.
 */
namespace Kr.Content.Modelling;

// Bodies without corners: people and their clothes.
public sealed partial class Form
{
    /// <summary>
    /// A smooth skin over cross-sections that follow each other up or down. Two equal ones make an edge there; points close the ends.
    /// </summary>
    public Form Loft(int sides, params CrossSection[] sections)
    {
        const int FewestSides = 5;
        // Of six sections, coarse forms keep 0, 2, 4 and 5, so an equal pair may lose its edge.
        CrossSection[] levels = Coarse ? [.. sections.Where((_, i) => i % 2 == 0 || i == sections.Length - 1)] : [.. sections];
        // Winding and normals both count on rising levels. Reversing a copy leaves the caller's
        // array alone.
        if (levels[^1].Y < levels[0].Y) Array.Reverse(levels);
        if (Coarse) sides = Math.Max(FewestSides, sides / 2);
        int first = Vertices.Count;
        for (int i = 0; i < levels.Length; i++)
            for (int s = 0; s <= sides; s++)
            {
                // Runs to 360 degrees inclusive, so a ring has sides + 1 corners.
                double degrees = 360.0 * s / sides;
                int corner = Add(V(levels[i].At(degrees)), Folded(NormalOf(levels, i, degrees), levels[i], s));
                AllVertices[corner].Color.A = Byte(1 - (float)levels[i].Shade);
            }
        for (int i = 0; i < levels.Length - 1; i++)
            if (!levels[i].IsAt(levels[i + 1])) Join(first + i * (sides + 1), sides, levels[i].IsPoint, levels[i + 1].IsPoint);
        return this;
    }

    /// <summary>Every other corner of a fold looks to the left, and those between to the right.</summary>
    private static Vector3 Folded(Vector3 normal, CrossSection level, int corner)
    {
        if (level.Folds <= 0) return normal;
        Vector3 aside = Vector3.Cross(Vector3.UnitY, normal);
        return normal + aside * (float)(corner % 2 == 0 ? level.Folds : -level.Folds);
    }

    private void Join(int lower, int sides, bool beginsInPoint, bool endsInPoint)
    {
        int upper = lower + sides + 1;
        for (int s = 0; s < sides; s++)
        {
            // A point's corners all coincide, so one triangle per side is enough.
            if (beginsInPoint) Triangle(lower + s, upper + s, upper + s + 1);
            else if (endsInPoint) Triangle(lower + s, upper + s, lower + s + 1);
            else Quad(lower + s, upper + s, upper + s + 1, lower + s + 1);
        }
    }

    private static Vector3 NormalOf(CrossSection[] levels, int index, double degrees)
    {
        CrossSection here = levels[index];
        if (here.IsPoint) return index == 0 ? -Vector3.UnitY : Vector3.UnitY;
        // Beside an equal twin the slope comes from one side only, which keeps the edge sharp.
        CrossSection below = index > 0 ? levels[index - 1] : here;
        CrossSection above = index < levels.Length - 1 ? levels[index + 1] : here;
        Vector3 up = V(above.At(degrees)) - V(below.At(degrees));
        Vector3 around = V(here.At(degrees + 1)) - V(here.At(degrees - 1));
        Vector3 normal = Vector3.Cross(up, around);
        // Normalizing a zero vector would give NaN.
        return normal.LengthSquared() > 0 ? Vector3.Normalize(normal) : Vector3.UnitY;
    }
}
