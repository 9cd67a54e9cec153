namespace Kr.Content.Machines;

/// <summary>The soft dark patch below machines and cars, for pictures without ambient occlusion.</summary>
internal static class ShadowPlanes
{
    /// <summary>Metres of the plane above the ground, and of the box up to which a kerb or a heap below the machine is dark.</summary>
    private const float Above = 0.03f, Height = 1.6f;

    /// <summary>Metres by which it reaches beyond the machine: what lies below can't be seen from above.</summary>
    private const float Beyond = 0.75f;

    private const int TextureSize = 32;

    private static readonly Texture patch = MakePatch();

    private static readonly Material material = MakeMaterial("Shadow below machines", patch, 0.6f), belowFeet = MakeFootMaterial();

    private static readonly Mesh footprint = MakePlane(new(0.5f, 0, 0.5f));

    public static void AddShadowPlane(this Rigging rig, SceneObject main, Bounds footprint) =>
        Put(main, footprint).Add<KrShadowPlaneComponent>(shadow =>
        {
            shadow.machineState = KrMachineState.Active;
            shadow.componentOrder = 90;
            shadow.shadowTexture = patch;
            shadow.scale = Widened(footprint) with { Y = Height };
            shadow.offset = new(0, Height / 2 - 0.4f, 0);
            shadow.isBack = rig.IsTrailer;
        });

    /// <summary>Lays the patch below a thing that stands on the ground, such as a car.</summary>
    public static SceneObject Put(SceneObject thing, Bounds footprint)
    {
        var holder = new SceneObject("Shadow", thing);
        holder.Transform.LocalPosition = footprint.Center with { Y = Above };
        holder.Add<MeshRenderer>(r =>
        {
            r.Mesh = MakePlane(Widened(footprint) / 2);
            r.Material = material;
            r.Shadows = ShadowCasting.Off;
            r.EndDistance = 150;
        });
        return holder;
    }

    /// <summary>Lays a small patch below somebody who walks.</summary>
    public static void PutBelowFeet(SceneObject person)
    {
        var holder = new SceneObject("Shadow", person);
        holder.Transform.LocalPosition = new(0, Above, 0);
        holder.Add<MeshRenderer>(static r =>
        {
            r.Mesh = footprint;
            r.Material = belowFeet;
            r.Shadows = ShadowCasting.Off;
            r.EndDistance = 70;
        });
    }

    private static Vector3 Widened(Bounds footprint) => footprint.Size + new Vector3(2 * Beyond);

    /// <summary>Darkest in the middle, gone at the edges.</summary>
    private static Texture MakePatch()
    {
        return MakeTexture("Shadow below machines", static at => Soft(1 - Math.Abs(at.X)) * Soft(1 - Math.Abs(at.Y)));

        static float Soft(float inside)
        {
            float t = Math.Clamp(inside / 0.5f, 0, 1);
            return t * t * (3 - 2 * t);
        }
    }

    /// <param name="darkAt">For a place from (-1, -1) to (1, 1).</param>
    private static Texture MakeTexture(string name, Func<Vector2, float> darkAt)
    {
        var texture = new Texture(TextureSize, TextureSize) { Name = name, Wrap = TextureWrap.Clamp };
        for (int i = 0; i < TextureSize * TextureSize; i++)
        {
            Vector2 at = new Vector2(i % TextureSize, i / TextureSize) * 2 / (TextureSize - 1) - Vector2.One;
            texture.Pixels[i * 4 + 3] = (byte)(255 * darkAt(at));
        }
        texture.Changed();
        return texture;
    }

    private static Material MakeMaterial(string name, Texture texture, float dark)
    {
        var made = new Material("Shade", name) { Blend = Blend.Alpha, Queue = 2510 };
        made.Values.Set("_MainTex", texture);
        made.Values.Set("_Color", new Color(1, 1, 1, dark));
        return made;
    }

    /// <summary>Feet are too small for the ambient occlusion of fine pictures, and have their patch in all of them.</summary>
    private static Material MakeFootMaterial()
    {
        Material made = MakeMaterial("Shadow below people", MakeTexture("Shadow below people", static at =>
        {
            float inside = Math.Max(0, 1 - at.Length());
            return inside * inside * (2 - inside);
        }), 0.5f);
        made.Values.Set("isSlender", 1f);
        return made;
    }

    private static Mesh MakePlane(Vector3 half)
    {
        var mesh = new Mesh("Shadow plane")
        {
            Vertices = [new(-half.X, 0, -half.Z), new(half.X, 0, -half.Z), new(-half.X, 0, half.Z), new(half.X, 0, half.Z)],
            Uv = [new(0, 0), new(1, 0), new(0, 1), new(1, 1)],
            Colors = [.. Enumerable.Repeat((Color32)Color.White, 4)],
            Indices = [0, 2, 1, 1, 2, 3],
        };
        mesh.RecalculateNormals();
        mesh.RecalculateBounds();
        return mesh;
    }
}
