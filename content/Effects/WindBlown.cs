using Kr.VisualFx;

namespace Kr.Content.Effects;

/// <summary>What the wind carries past the player: leaves where trees stand, and dust where nothing grows.</summary>
internal static class WindBlown
{
    public static KrWorldParticleRig Make(KrVisualFxSystem fx)
    {
        var rig = new SceneObject("World particles", fx.Object);
        var ground = new SceneObject("Ground", rig);
        Particles leaves = new SceneObject("Leaves", ground).Add<Particles>(Leaves);
        Particles dust = new SceneObject("Dust", ground).Add<Particles>(Dust);
        leaves.Transform.LocalPosition = new(0, 5, 0);
        return rig.Add<KrWorldParticleRig>(made =>
        {
            made.groundParticleRig = ground.Transform;
            made.leafesEffect = leaves;
            made.leafesMaxEmission = 22;
            made.leafesWindMultiplier = 1.4f;
            made.dustEffect = dust;
            made.dustMaxEmission = 15;
            made.dustWindMultiplier = 1.3f;
        });
    }

    /// <summary>They sail with the wind and come down slowly.</summary>
    private static void Leaves(Particles p)
    {
        p.PlaysAtOnce = false;
        p.Mesh = Leaf();
        p.StartColor = new(0.46f, 0.33f, 0.14f);
        p.ColorOverLife = new();
        p.StartSize = 0.13f;
        p.Variation = 0.45f;
        p.StartSpeed = 0.8f;
        p.Spread = 180;
        p.StartLife = 9;
        p.Gravity = 0.13f;
        p.Drag = 1.5f;
        p.Box = new(80, 9, 80);
        p.MostAlive = 220;
        p.EndDistance = 90;
    }

    private static void Dust(Particles p)
    {
        p.PlaysAtOnce = false;
        p.StartColor = new(0.72f, 0.62f, 0.46f, 0.28f);
        p.ColorOverLife = new((0, new Color(1, 1, 1, 0)), (0.25f, Color.White), (1, new Color(1, 1, 1, 0)));
        p.StartSize = 2.2f;
        p.Growth = 2.6f;
        p.StartSpeed = 0.5f;
        p.Spread = 80;
        p.StartLife = 5;
        p.Drag = 1.2f;
        p.Box = new(70, 0.4f, 70);
        p.MostAlive = 90;
        p.EndDistance = 120;
    }

    /// <summary>Pointed at both ends, bent along the middle, with a front on both sides.</summary>
    private static Mesh Leaf()
    {
        Vector3[] corners = [new(0, 0, -0.5f), new(0.19f, 0.07f, -0.2f), new(0.22f, 0.09f, 0.08f), new(0, 0.04f, 0.55f),
            new(-0.22f, 0.09f, 0.08f), new(-0.19f, 0.07f, -0.2f)];
        int[] front = [0, 3, 2, 0, 2, 1, 0, 5, 4, 0, 4, 3], back = [.. front.Reverse().Select(corner => corner + corners.Length)];
        var mesh = new Mesh("Leaf")
        {
            Vertices = [.. corners, .. corners],
            Normals = [.. Enumerable.Repeat(Vector3.UnitY, corners.Length), .. Enumerable.Repeat(-Vector3.UnitY, corners.Length)],
            Colors = [.. Enumerable.Repeat((Color32)Color.White, 2 * corners.Length)],
            Surfaces = [.. Enumerable.Repeat(new SurfaceVertex(SurfaceKind.Cloth), 2 * corners.Length)],
            Indices = [.. front, .. back],
        };
        mesh.RecalculateBounds();
        return mesh;
    }
}
