namespace Kr.Content.World;

/// <summary>
/// Reduces a coarse building to a tenth of its triangles for far tiles: plain walls with the windows on them, and the roof.
/// </summary>
internal static class Massing
{
    /// <summary>Windows stand this far before their wall, or they would flicker through it from a kilometre away.</summary>
    private const float Proud = 0.55f, Smallest = 2.2f;

    public static Form Of(Form coarse)
    {
        Vertex[][] triangles = [.. coarse.Triangles.Chunk(3).Select(t => Array.ConvertAll(t, i => coarse.Vertices[i]))];
        SolidBox[] bodies = [.. coarse.Solids.Where(box => triangles.Any(t => IsWindow(t) && IsOn(box, t)))];
        if (bodies.Length == 0) return coarse;

        var plain = new Form(coarse: true);
        foreach (SolidBox box in bodies)
        {
            Vertex wall = triangles.Where(t => !IsWindow(t) && IsOn(box, t))
                .GroupBy(static t => (t[0].Color.R, t[0].Color.G, t[0].Color.B))
                .MaxBy(g => g.Where(t => !IsAtEnd(box, t)).Sum(Size))?.First()[0]
                ?? triangles[0][0];
            plain.Use(new((uint)(wall.Color.R << 16 | wall.Color.G << 8 | wall.Color.B), wall.Surface.Kind))
                .Within(Form.Facing(box.Middle, box.Along),
                    () => plain.Around(Form.Oblong(box.Size.X, box.Size.Z),
                        (length, _) => plain.Sheet(0, box.Middle.Y < box.Size.Y ? -1 : 0, length, box.Size.Y), -box.Size.Y / 2));
        }
        var known = new Dictionary<(Vector3, Vector3), int>();
        foreach (Vertex[] t in triangles)
        {
            bool isOnWall = Array.Exists(bodies, box => IsOn(box, t));
            if (IsWindow(t) ? !isOnWall : isOnWall || Size(t) < Smallest || t[0].Normal.Y < -0.5f) continue;
            foreach (Vertex c in t)
            {
                if (!IsWindow(t) || !known.TryGetValue((c.Position, c.Normal), out int index))
                {
                    known[(c.Position, c.Normal)] = index = plain.Vertices.Count;
                    plain.Vertices.Add(IsWindow(t) ? c with { Position = c.Position + c.Normal * Proud } : c);
                }
                plain.Triangles.Add(index);
            }
        }
        return plain;
    }

    private static bool IsWindow(Vertex[] t) => t[0].Surface.Kind == SurfaceKind.Room;

    /// <summary>On a wall against which a neighbour may stand. What the house looks like, its front and back say.</summary>
    private static bool IsAtEnd(SolidBox box, Vertex[] t) => MathF.Abs(Vector3.Dot(t[0].Normal, box.Along)) > 0.5f;

    private static float Size(Vertex[] t) => Vector3.Cross(t[1].Position - t[0].Position, t[2].Position - t[0].Position).Length() / 2;

    private static bool IsOn(SolidBox box, Vertex[] t)
    {
        Vector3 away = (t[0].Position + t[1].Position + t[2].Position) / 3 - box.Middle;
        return MathF.Abs(t[0].Normal.Y) < 0.1f && away.Y < box.Size.Y / 2 && away.Y > -box.Size.Y / 2 - 1.5f
            && MathF.Abs(Vector3.Dot(away, box.Along)) < box.Size.X / 2 + 1.6f
            && MathF.Abs(Vector3.Cross(away, box.Along).Y) < box.Size.Z / 2 + 1.6f;
    }
}
