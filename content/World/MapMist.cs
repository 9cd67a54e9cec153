namespace Kr.Content.World;

/// <summary>Mist that lies on the map over a part of the country until its roads are open. It thins out towards the open parts.</summary>
internal static class MapMist
{
    /// <summary>Metres above the sea, from one vertex to the next, and from the border to where the mist is thick.</summary>
    private const float Height = 22, Step = 25, Soft = 45;

    /// <summary>Metres beyond the player's country that are seen at the edges of the map.</summary>
    private const float Beyond = 300;

    /// <summary>One for each stage, in their order.</summary>
    public static readonly Lazy<Mesh[]> Sheets = new(static () => Array.ConvertAll(Plan.Stages, Cover));

    private static Mesh Cover(Stage stage)
    {
        Oblong area = Plan.Playable.Grown(Beyond);
        int columns = (int)(area.Size.X / Step) + 1, rows = (int)(area.Size.Y / Step) + 1;
        var vertices = new Vector3[columns * rows];
        var colors = new Color32[columns * rows];
        (Vector2 From, Vector2 To)[] borders = [.. BordersOf(stage)];
        for (int i = 0; i < vertices.Length; i++)
        {
            var place = new Vector2(area.West + i % columns * Step, area.South + i / columns * Step);
            vertices[i] = place.At(Height);
            colors[i] = new(255, 255, 255, (byte)(255 * ThicknessAt(place, stage, borders)));
        }
        var indices = new List<int>();
        for (int i = 0; i < vertices.Length - columns; i++)
        {
            int north = i + columns;
            if (i % columns == columns - 1 || colors[i].A + colors[i + 1].A + colors[north].A + colors[north + 1].A == 0) continue;
            indices.AddRange([i, north, north + 1, i, north + 1, i + 1]);
        }
        var mesh = new Mesh($"mist over {stage.Name}")
        {
            Vertices = vertices,
            Normals = [.. Enumerable.Repeat(Vector3.UnitY, vertices.Length)],
            Colors = colors,
            Uv = new Vector2[vertices.Length],
            Indices = [.. indices],
        };
        mesh.RecalculateBounds();
        return mesh;
    }

    /// <summary>Where two stages meet under mist, the two halves make a whole.</summary>
    private static float ThicknessAt(Vector2 place, Stage stage, (Vector2 From, Vector2 To)[] borders)
    {
        const float Drift = 22;
        place += Drift * new Vector2(MathF.Sin(place.Y / 41) + MathF.Sin(place.Y / 97), MathF.Sin(place.X / 53) + MathF.Sin(place.X / 83));
        float away = borders.Min(border => KrMath.DistanceToSegment(place, border.From, border.To));
        Oblong known = Plan.Playable.Grown(-1);
        Vector2 nearest = Vector2.Clamp(place, new(known.West, known.South), new(known.East, known.North));
        float inside = stage.Contains(nearest) ? away : -away;
        return KrMath.SmoothStep(Math.Clamp(0.5f + inside / (2 * Soft), 0, 1));
    }

    /// <summary>The sides of its outline behind which the player's country goes on.</summary>
    private static IEnumerable<(Vector2 From, Vector2 To)> BordersOf(Stage stage)
    {
        Vector2[] corners = Line.Of(stage.Outline);
        return corners.Zip([.. corners.Skip(1), corners[0]])
            .Where(static side => MathF.Abs(Plan.Playable.DistanceTo((side.First + side.Second) / 2)) > 1);
    }
}
