using Kr.Mission;
using static Kr.Content.Modelling.Paints;

namespace Kr.Content.Missions;

/// <summary>A glass marble that rolls from the crown of a road to its gutter, ever faster.</summary>
internal sealed class Marble : KrBehaviour
{
    /// <summary>Metres.</summary>
    public const float Radius = 0.07f;

    /// <summary>Where it comes to rest, from where it has been put down, and after how many seconds.</summary>
    public Vector3 way;
    public float seconds = 5;

    private Vector3 start;
    private float time;

    public override void Init()
    {
        start = Transform.LocalPosition;
        RegisterForUpdate(KrMissionManager.Instance);
    }

    public override void OnUpdate()
    {
        time = MathF.Min(time + Clock.Delta, seconds);
        float share = time / seconds;
        Transform.LocalPosition = start + way * (share * share);
        Transform.LocalRotation = Quaternion.CreateFromAxisAngle(
            Vector3.Normalize(Vector3.Cross(Vector3.UnitY, way)), way.Length() * share * share / Radius);
    }

    /// <summary>Makes it known by a path.</summary>
    public static void Register(string path, Vector3 way, float seconds) => Resources.Register(path, () =>
    {
        var root = new SceneObject("Marble");
        var ball = new SceneObject("Ball", root);
        ball.Add<MeshRenderer>(static r =>
        {
            r.Mesh = Build();
            r.Material = Models.Material;
        });
        ball.Add<Marble>(marble =>
        {
            marble.way = way;
            marble.seconds = seconds;
        });
        return root;
    });

    private static Mesh Build()
    {
        const int Rings = 10;
        var form = new Form();
        Flat[] outline = [.. Enumerable.Range(0, Rings + 1).Select(static i =>
            (Flat)(Radius - Radius * Math.Cos(Math.PI * i / Rings), Radius * Math.Sin(Math.PI * i / Rings)))];
        form.Use(PaneBlue.On(SurfaceKind.Chrome)).Lathe((0, -Radius, 0), (0, 0, 0), 20, outline);
        form.Use(SignGold).Lathe((0, -Radius, 0), (0, 0, 0), 20, (Radius * 0.8, Radius * 0.985), (Radius, Radius * 1.01),
            (Radius * 1.2, Radius * 0.985));
        return GameAxes.MeshOf("Marble", form);
    }
}
