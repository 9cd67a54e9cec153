using Kr.Content.World.Buildings;
using Kr.VisualFx;

namespace Kr.Content.Effects;

/// <summary>A ball of dry brush, a metre across.</summary>
internal static class Tumbleweed
{
    private const float Radius = 0.5f;
    private const int Twigs = 34;

    private static readonly Finish brush = new(0x8A7248, SurfaceKind.Bark);

    private static readonly Lazy<Structure> look = new(static () => new Structure("Tumbleweed", Build));

    public static Template Template { get; } = new("Effects/Tumbleweed", static () =>
    {
        var weed = new SceneObject("Tumbleweed") { Layer = (int)KrLayer.NPC_Systems };
        weed.Add<SphereCollider>(static ball => ball.Radius = Radius);
        weed.Add<Body>(static body =>
        {
            body.Mass = 0.004f;
            body.Drag = 0.35f;
            body.AngularDrag = 0.2f;
            body.Interpolate = true;
        });
        weed.Add<MeshRenderer>(static renderer =>
        {
            renderer.Mesh = look.Value.Near;
            renderer.FarMesh = look.Value.Far;
            renderer.FarDistance = 30;
            renderer.EndDistance = 220;
            renderer.Material = Models.Material;
        });
        weed.Add<KrTumbleweed>();
        return weed;
    });

    /// <summary>Twigs that bend round the ball, and some across it.</summary>
    private static void Build(Form f)
    {
        var dice = new Dice(5);
        for (int i = 0; i < Twigs; i++)
        {
            double size = Radius * (i % 3 == 0 ? 0.6 : 1 - 0.012 * (i % 9));
            double length = dice.Between(110, 220), thick = dice.Between(0.012, 0.02);
            f.At((0, 0, 0), () => f.Use(brush.Lighter(dice.Next(36) - 18)).Tube(thick, 0,
                    [.. Contour.Arc(0, 0, size, 0, length, 9).Select(static p => new Point(p.X, p.Y, 0))]),
                yaw: dice.Between(0, 360), roll: dice.Between(0, 360), pitch: dice.Between(0, 360));
        }
    }
}
