/*
 * Makes road sections as templates whose resource path carries their size. Section and Finished
 * pass a path and a builder to Known, which registers the builder only if the path is new and
 * returns the path in either case. Build then makes a flat grid as the road's surface, with a
 * gravel ramp round it as a child; Finished adds the dashes as a second child. The meshes lie with
 * the road's surface at height 0, so whoever places a section lifts it by Rise to bring the ramp's
 * foot to its depth in the ground.
 */
namespace Kr.Content.Roads;

/// <summary>
/// The sections of road that machines work on, in any size. They lie a hand's breadth above the ground, so that the milled bed stays above
/// it, and a shoulder of gravel leads up to them.
/// </summary>
public static class RoadTemplates
{
    /// <summary>Metres by which rolled asphalt lies above the ground.</summary>
    public const float Rise = 0.13f;

    /// <summary>Metres between two vertices, about.</summary>
    private const float Spacing = 0.25f;

    /// <summary>
    /// Metres by which the gravel reaches out from the road's edge, and how deep its foot lies
    /// below the ground, so that no gap shows there.
    /// </summary>
    private const float Shoulder = 0.9f, BuriedEdge = 0.06f;

    /// <summary>Metres of the middle line's dashes, half of its width, and how far it stands above the road.</summary>
    private const float Dash = 3, HalfLine = 0.06f, Thickness = 0.004f;

    private static readonly Material road = new("Road", "road under repair"), ground = new("Ground", "shoulder"),
        paint = new("World", "road marking");

    /// <summary>Colours that the road's shader knows.</summary>
    public static readonly Color Old = new(0, 0, 0), Bed = new(1, 0, 0), Rolled = new(0, 1, 0), Hot = new(0, 0, 1);

    /// <summary>The path of a section that can be worked.</summary>
    public static string Section(float width, float length) => Known($"RoadSections/{width}x{length}", () => Build(width, length, Old));

    /// <summary>The path of a new road with its markings.</summary>
    public static string Finished(float width, float length) => Known($"RoadSections/{width}x{length}_Finished", () =>
    {
        // The dashes are a separate mesh with a renderer only; collisions still meet the surface
        // and the shoulder.
        SceneObject made = Build(width, length, Rolled);
        Show("Markings", made, Markings(length), paint);
        return made;
    });

    /// <summary>
    /// The first builder registered for a path stays, so the path must name everything in which two
    /// sections differ. That is why a finished road has its own ending: 4 by 20 gives
    /// "RoadSections/4x20" and "RoadSections/4x20_Finished".
    /// </summary>
    private static string Known(string path, Func<SceneObject> build)
    {
        if (!Resources.Exists<Template>(path)) Resources.Register(path, build);
        return path;
    }

    private static SceneObject Build(float width, float length, Color state)
    {
        var made = new SceneObject("Road") { Layer = (int)KrLayer.PavingGround };
        Mesh surface = Surface(width, length, state);
        made.Add<MeshRenderer>(r =>
        {
            r.Mesh = surface;
            r.Material = road;
            r.Shadows = ShadowCasting.Off;
        });
        made.Add<MeshCollider>(c => c.Mesh = surface);
        // Ramp wants half the width and half the length, as the mesh is centred on its origin.
        Mesh edge = Ramp(width / 2, length / 2);
        SceneObject shoulder = Show("Shoulder", made, edge, ground);
        // The shoulder leaves the paving layer, so masks can tell gravel from road.
        shoulder.Layer = (int)KrLayer.Default;
        shoulder.Add<MeshCollider>(c => c.Mesh = edge);
        return made;
    }

    private static SceneObject Show(string name, SceneObject parent, Mesh mesh, Material material)
    {
        var part = new SceneObject(name, parent);
        part.Add<MeshRenderer>(r =>
        {
            r.Mesh = mesh;
            r.Material = material;
            r.Shadows = ShadowCasting.Off;
        });
        return part;
    }

    private static Mesh Surface(float width, float length, Color state)
    {
        // Whole cells are fitted to the size, so their edges differ a little from Spacing: 3.6 m
        // gives 14 cells of 0.257 m. Even a tiny section gets two cells each way.
        int across = Math.Max(2, (int)MathF.Round(width / Spacing)), along = Math.Max(2, (int)MathF.Round(length / Spacing));
        var vertices = new Vector3[(across + 1) * (along + 1)];
        var indices = new int[across * along * 6];
        int next = 0;
        for (int j = 0; j <= along; j++)
            for (int i = 0; i <= across; i++)
            {
                int at = j * (across + 1) + i;
                vertices[at] = new((float)i / across * width - width / 2, 0, (float)j / along * length - length / 2);
                // The last column and row have vertices but start no cell; without this skip the
                // index array, sized for the cells, would overflow.
                if (i == across || j == along) continue;
                int ahead = at + across + 1;
                // Two triangles that share the diagonal from ahead to at + 1. This winding faces
                // up, as in the ramp and the dashes; reversing it would turn the normals down.
                foreach (int corner in (ReadOnlySpan<int>)[at, ahead, at + 1, at + 1, ahead, ahead + 1]) indices[next++] = corner;
            }
        return Finish(new Mesh("Road")
        {
            Vertices = vertices,
            Colors = [.. Enumerable.Repeat((Color32)state, vertices.Length)],
            Indices = indices,
        });
    }

    /// <summary>Gravel all round, from the road's edge down into the ground.</summary>
    private static Mesh Ramp(float x, float z)
    {
        Vector3[] inner = [new(-x, 0, -z), new(-x, 0, z), new(x, 0, z), new(x, 0, -z)];
        var vertices = new List<Vector3>();
        var indices = new List<int>();
        // Each side gets four vertices of its own, so the recalculated normals are not blended
        // across the corners. The remainder closes the ring: side 3 ends at corner 0.
        for (int i = 0; i < 4; i++)
        {
            int first = vertices.Count;
            vertices.AddRange([inner[i], inner[(i + 1) % 4], Outer(inner[(i + 1) % 4]), Outer(inner[i])]);
            indices.AddRange([first, first + 2, first + 1, first, first + 3, first + 2]);
        }
        return Finish(new Mesh("Shoulder")
        {
            Vertices = [.. vertices],
            Colors = [.. vertices.Select(static _ => new Color32(0, 105, 150, 0))],
            Indices = [.. indices],
        });

        // The signs push a corner outwards on both axes: (-2, 0, -10) becomes (-2.9, -0.19,
        // -10.9), which is 0.13 down to the ground and 0.06 into it.
        static Vector3 Outer(Vector3 corner) =>
            corner + new Vector3(MathF.Sign(corner.X) * Shoulder, -Rise - BuriedEdge, MathF.Sign(corner.Z) * Shoulder);
    }

    private static Mesh Markings(float length)
    {
        var vertices = new List<Vector3>();
        var indices = new List<int>();
        // Dashes and gaps are equally long, and a dash is laid only if it ends short of the road's
        // end. A length of 20 starts dashes at -8.5, -2.5 and 3.5; one of 4.5 or less gets none.
        for (float from = Dash / 2 - length / 2; from + Dash < length / 2; from += Dash * 2)
        {
            int first = vertices.Count;
            vertices.AddRange([new(-HalfLine, Thickness, from), new(-HalfLine, Thickness, from + Dash), new(HalfLine, Thickness,
                from + Dash),
                new(HalfLine, Thickness, from)]);
            indices.AddRange([first, first + 1, first + 2, first, first + 2, first + 3]);
        }
        return Finish(new Mesh("Markings")
        {
            Vertices = [.. vertices],
            Colors = [.. vertices.Select(static _ => (Color32)Color.Hex(0xDAD8CF))],
            Surfaces = [.. vertices.Select(static _ => new SurfaceVertex(SurfaceKind.Marking))],
            Indices = [.. indices],
        });
    }

    /// <summary>
    /// Call it once vertices and indices are set, since bounds and normals are worked out from
    /// them.
    /// </summary>
    private static Mesh Finish(Mesh mesh)
    {
        mesh.RecalculateBounds();
        mesh.RecalculateNormals();
        return mesh;
    }
}
