namespace Kr.Content.Modelling;

/// <summary>Block capitals of our own, drawn as thick strokes on a grid four wide and six high: names on machines need no font.</summary>
public sealed partial class Form
{
    private const double Cut = 0.9;   // of the round corners

    private static readonly Dictionary<char, Flat[][]> strokes = new()
    {
        ['A'] = [[(0, 0), (0, 6 - Cut), (Cut, 6), (4 - Cut, 6), (4, 6 - Cut), (4, 0)], [(0, 2.5), (4, 2.5)]],
        ['B'] = [[(0, 0), (0, 6), (4 - Cut, 6), (4, 6 - Cut), (4, 3 + Cut), (4 - Cut, 3), (0, 3)],
            [(4 - Cut, 3), (4, 3 - Cut), (4, Cut), (4 - Cut, 0), (0, 0)]],
        ['C'] = [[(4, 0), (Cut, 0), (0, Cut), (0, 6 - Cut), (Cut, 6), (4, 6)]],
        ['D'] = [[(0, 0), (0, 6), (4 - Cut, 6), (4, 6 - Cut), (4, Cut), (4 - Cut, 0), (0, 0)]],
        ['E'] = [[(4, 0), (0, 0), (0, 6), (4, 6)], [(0, 3), (3.4, 3)]],
        ['F'] = [[(0, 0), (0, 6), (4, 6)], [(0, 3), (3.4, 3)]],
        ['G'] = [[(4, 6), (Cut, 6), (0, 6 - Cut), (0, Cut), (Cut, 0), (4 - Cut, 0), (4, Cut), (4, 2.8), (2.2, 2.8)]],
        ['H'] = [[(0, 0), (0, 6)], [(4, 0), (4, 6)], [(0, 3), (4, 3)]],
        ['I'] = [[(0, 0), (0, 6)]],
        ['J'] = [[(3, 6), (3, Cut), (3 - Cut, 0), (0, 0)]],
        ['K'] = [[(0, 0), (0, 6)], [(4, 6), (1.2, 3), (4, 0)], [(0, 3), (1.2, 3)]],
        ['L'] = [[(0, 6), (0, 0), (4, 0)]],
        ['M'] = [[(0, 0), (0, 6)], [(0.2, 5.6), (2.4, 2.4), (4.6, 5.6)], [(4.8, 0), (4.8, 6)]],
        ['N'] = [[(0, 0), (0, 6)], [(0.3, 5.5), (3.7, 0.5)], [(4, 0), (4, 6)]],
        ['O'] = [[(2, 0), (Cut, 0), (0, Cut), (0, 6 - Cut), (Cut, 6), (4 - Cut, 6), (4, 6 - Cut), (4, Cut), (4 - Cut, 0), (2, 0)]],
        ['P'] = [[(0, 0), (0, 6), (4 - Cut, 6), (4, 6 - Cut), (4, 3 + Cut), (4 - Cut, 3), (0, 3)]],
        ['Q'] = [[(2, 0), (Cut, 0), (0, Cut), (0, 6 - Cut), (Cut, 6), (4 - Cut, 6), (4, 6 - Cut), (4, Cut), (4 - Cut, 0), (2, 0)],
            [(2.4, 1.8), (4.4, -0.4)]],
        ['R'] = [[(0, 0), (0, 6), (4 - Cut, 6), (4, 6 - Cut), (4, 3 + Cut), (4 - Cut, 3), (0, 3)], [(2, 3), (4, 0)]],
        ['S'] = [[(0, 0), (4 - Cut, 0), (4, Cut), (4, 3 - Cut), (4 - Cut, 3), (Cut, 3), (0, 3 + Cut), (0, 6 - Cut), (Cut, 6), (4, 6)]],
        ['T'] = [[(0, 6), (4, 6)], [(2, 0), (2, 6)]],
        ['U'] = [[(0, 6), (0, Cut), (Cut, 0), (4 - Cut, 0), (4, Cut), (4, 6)]],
        ['V'] = [[(0, 6.4), (1.9, -0.4)], [(2.1, -0.4), (4, 6.4)]],
        ['W'] = [[(0, 0), (0, 6)], [(0.2, 0.4), (2.4, 3.6), (4.6, 0.4)], [(4.8, 0), (4.8, 6)]],
        ['X'] = [[(0, 0), (4, 6)], [(0, 6), (4, 0)]],
        ['Y'] = [[(0, 6), (2, 3), (4, 6)], [(2, 3), (2, 0)]],
        ['Z'] = [[(0, 6), (4, 6), (0, 0), (4, 0)]],
        ['0'] = [[(2, 0), (Cut, 0), (0, Cut), (0, 6 - Cut), (Cut, 6), (4 - Cut, 6), (4, 6 - Cut), (4, Cut), (4 - Cut, 0), (2, 0)]],
        ['1'] = [[(0, 5), (1.5, 6), (1.5, 0)]],
        ['2'] = [[(0, 6), (4 - Cut, 6), (4, 6 - Cut), (4, 3.6), (0, 1), (0, 0), (4, 0)]],
        ['3'] = [[(0, 6), (4 - Cut, 6), (4, 6 - Cut), (4, 3 + Cut), (4 - Cut, 3), (1, 3)],
            [(4 - Cut, 3), (4, 3 - Cut), (4, Cut), (4 - Cut, 0), (0, 0)]],
        ['4'] = [[(3, 0), (3, 6), (0, 2), (4, 2)]],
        ['5'] = [[(4, 6), (0, 6), (0, 3.4), (4 - Cut, 3.4), (4, 3.4 - Cut), (4, Cut), (4 - Cut, 0), (0, 0)]],
        ['6'] = [[(4, 6), (Cut, 6), (0, 6 - Cut), (0, Cut), (Cut, 0), (4 - Cut, 0), (4, Cut), (4, 3.2 - Cut), (4 - Cut, 3.2), (0, 3.2)]],
        ['7'] = [[(0, 6), (4, 6), (1.4, 0)]],
        ['8'] = [[(0.6, 3), (0, 2.4), (0, Cut), (Cut, 0), (4 - Cut, 0), (4, Cut), (4, 2.4), (3.4, 3), (0.6, 3), (0, 3.6),
            (0, 6 - Cut), (Cut, 6), (4 - Cut, 6), (4, 6 - Cut), (4, 3.6), (3.4, 3)]],
        ['9'] = [[(0, 0), (4 - Cut, 0), (4, Cut), (4, 6 - Cut), (4 - Cut, 6), (Cut, 6), (0, 6 - Cut), (0, 2.8 + Cut),
            (Cut, 2.8), (4, 2.8)]],
        ['-'] = [[(0.5, 3), (3, 3)]],
        ['.'] = [[(0, -0.4), (0, 0.5)]],
    };

    /// <summary>Letters of the given height in the plane x, y, facing +z; they start at the frame's origin or are centred on it.</summary>
    public Form Letters(string text, double height, double slant = 0.12, double weight = 1.25, bool centred = false)
    {
        if (Coarse && height < 0.25) return this;
        double unit = height / 7.25, x = weight / 2;
        if (centred) x -= TextWidth(text, weight) / 2;
        foreach (char letter in text)
        {
            if (!strokes.TryGetValue(letter, out Flat[][]? lines))
            {
                x += 3;
                continue;
            }
            foreach (Flat[] line in lines) Stroke(line, x, unit, slant, weight);
            x += Advance(lines, weight);
        }
        return this;
    }

    /// <summary>Letters round a drum that stands at the origin, centred on the side that faces +z.</summary>
    public Form LettersRound(string text, double height, double radius, double slant = 0.12, double weight = 1.25)
    {
        double unit = height / 7.25, x = -TextWidth(text, weight) / 2;
        foreach (char letter in text)
        {
            double width = strokes.TryGetValue(letter, out Flat[][]? lines) ? Advance(lines, weight) : 3;
            double turn = double.RadiansToDegrees((x + width / 2) * unit / radius);
            Within(Matrix4x4.CreateTranslation(0, 0, (float)radius) * Matrix4x4.CreateRotationY(Radians(turn)),
                () => Letters(letter.ToString(), height, slant, weight, centred: true));
            x += width;
        }
        return this;
    }

    private static double Advance(Flat[][] lines, double weight) => lines.SelectMany(l => l).Max(p => p.X) + weight + 1;

    private static double TextWidth(string text, double weight) =>
        text.Sum(letter => strokes.TryGetValue(letter, out Flat[][]? lines) ? Advance(lines, weight) : 3) - 1;

    private void Stroke(Flat[] line, double x, double unit, double slant, double weight)
    {
        // Upright strokes reach the full height.
        Flat End(Flat end, Flat next) =>
            end.X != next.X || end.Y is not (0 or 6) ? end : (end.X, end.Y + (end.Y == 0 ? -weight / 2 : weight / 2));
        Vector2[] band = Contour.Vectors(Contour.Sheet(weight, [End(line[0], line[1]), .. line[1..^1], End(line[^1], line[^2])]));
        int first = Vertices.Count;
        foreach (Vector2 p in band)
            Add(new((float)((x + p.X + (p.Y + 0.6) * slant) * unit), (float)((p.Y + weight / 2) * unit), 0), Vector3.UnitZ);
        for (int i = 0; i < line.Length - 1; i++) Quad(first + band.Length - 1 - i, first + band.Length - 2 - i, first + i + 1, first + i);
    }
}
