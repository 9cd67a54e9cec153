/*
 * Measures a frame among cargo at three distances from the view. SetUp builds the managers, waits
 * until they are ready, lays the ground and puts down the pieces, then lets the world settle and
 * checks how many pieces stand and how many have a body. Run then only moves the view and plays a
 * frame.
 */
using System.Numerics;
using Kr;
using Kr.Content;
using Kr.Content.Cargo;
using Kr.Content.Modelling;
using Kr.Engine;
using Kr.Scene.Terrain;

namespace Groundwork.Benchmarks;

/// <summary>A whole frame with its physics step in a world of nothing but cargo: 300 pieces, 30 of them near, while a hook works.</summary>
internal sealed class CargoFrame : Benchmark
{
    private const int Near = 30;
    private const int InSight = 90;
    private const int All = 300;
    private const float Height = 10;

    private static readonly Vector3 middle = new(2000, Height, 2000);

    private Transform view = null!;
    private float angle;

    public override string Name => "cargo";

    public override void SetUp()
    {
        AllModels.Register();
        MainScene.Build(typeof(KrLayerManager), typeof(KrCameraManager), typeof(KrTerrainManager), typeof(KrPositionManager),
            typeof(KrLocationManager), typeof(KrCargoManager));
        while (!KrManagerBase.AllManagersInitialized) Frame();
        var ground = new SceneObject("Ground");
        // The box is 2 high, so with its middle 1 below Height its top lies at the height where
        // the pieces are put.
        ground.Transform.Position = middle with { Y = Height - 1 };
        ground.Add<BoxCollider>(static box => box.Size = new Vector3(2000, 2, 2000));
        KrAdministration.CurrentState = KrAdministration.State.Game;
        view = KrCameraManager.Instance.cameraPivot!;
        view.Position = middle;
        KrCargoManager.Instance.HookComponentActive = true;
        for (int i = 0; i < All; i++) Put(i);
        for (int i = 0; i < 600; i++) Frame();
        int standing = KrCargoManager.Instance.CargoObjects.Values.Count(static piece => piece.obj);
        int loose = KrCargoManager.Instance.CargoObjects.Values.Count(static piece => piece.obj && piece.obj.Body);
        // Stops the benchmark if the world isn't the intended one, as its figure would then stand
        // for another load.
        if (standing != InSight || loose != Near) throw new InvalidOperationException($"{standing} pieces stand and {loose} are loose.");
    }

    /// <summary>The first stand round the player, the next in sight, the others far away.</summary>
    private static void Put(int i)
    {
        // The later test wins: piece 10 stands at 30, piece 29 at 68, piece 50 at 150 and piece
        // 200 at 400.
        float distance = 400;
        if (i < InSight) distance = 150;
        if (i < Near) distance = 10 + 2 * i;
        // A step of 2.4 radians, about 137 degrees, spreads neighbours round the circle instead of
        // lining them up.
        var (sin, cos) = MathF.SinCos(i * 2.4f);
        Good[] kinds = [.. Goods.Cargo.Where(static good => good.Length < 3)];
        Vector3 place = middle + new Vector3(sin * distance, 0, cos * distance);
        KrCargoManager.Instance.InstantiateCargoObject(kinds[i % kinds.Length].Id, place, Turn.Euler(0, i * 20, 0));
    }

    /// <summary>The player drives in a circle and looks about.</summary>
    protected override void Run()
    {
        angle += 0.01f;
        // The circle has a radius of 1 and takes about 628 frames. 57 roughly turns radians into
        // degrees.
        view.SetPose(middle + new Vector3(MathF.Sin(angle), 0, MathF.Cos(angle)), Turn.Euler(0, angle * 57, 0));
        Frame();
    }
}
