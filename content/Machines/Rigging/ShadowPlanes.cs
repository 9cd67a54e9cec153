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

    private static readonly Material material = MakeMaterial();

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

    private static Vector3 Widened(Bounds footprint) => footprint.Size + new Vector3(2 * Beyond);

    /// <summary>Darkest in the middle, gone at the edges.</summary>
    private static Texture MakePatch()
    {
        var texture = new Texture(TextureSize, TextureSize) { Name = "Shadow below machines", Wrap = TextureWrap.Clamp };
        for (int i = 0; i < TextureSize * TextureSize; i++)
        {
            Vector2 at = Vector2.Abs(new Vector2(i % TextureSize, i / TextureSize) * 2 / (TextureSize - 1) - Vector2.One);
            float dark = Soft(1 - at.X) * Soft(1 - at.Y);
            texture.Pixels[i * 4 + 3] = (byte)(255 * dark);
        }
        texture.Changed();
        return texture;

        static float Soft(float inside)
        {
            float t = Math.Clamp(inside / 0.5f, 0, 1);
            return t * t * (3 - 2 * t);
        }
    }

    private static Material MakeMaterial()
    {
        var made = new Material("Shade", "Shadow below machines") { Blend = Blend.Alpha, Queue = 2510 };
        made.Values.Set("_MainTex", patch);
        made.Values.Set("_Color", new Color(1, 1, 1, 0.6f));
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
