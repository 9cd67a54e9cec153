using System.Numerics;
using Kr.Content;
using Kr.Content.Modelling;
using Kr.Content.World;
using Kr.Content.World.TestTrack;
using Kr.Engine;

namespace Journeys;

/// <summary>Each location from above, with all places where something is put down. ONLY=HomebaseEVO1,SteelFactory picks some.</summary>
public sealed class ShowsTheLocations : Journey
{
    private OpenWorld world = null!;

    public override bool IsLong => true;

    protected override void Begin()
    {
        AllModels.Register();
        AllScenes.Register();
    }

    protected override void Play()
    {
        SceneLoad load = Scenes.Load(AllScenes.Game, additive: false);
        Until(() => load.IsOver, "the world is loaded", 200);
        world = Scenes.FindAll<OpenWorld>().Single();
        FreeCamera.Create(Vector3.One, Vector3.Zero);
        string[]? wanted = Environment.GetEnvironmentVariable("ONLY")?.Split(',');
        foreach (Parcel parcel in Layout.Shared.Parcels.Where(static p => p.Plan is YardPlan { Type: not null }))
            if (wanted is null || wanted.Contains(parcel.Plan.Id)) Show(parcel);
    }

    private void Show(Parcel parcel)
    {
        Camera camera = Camera.Main!;
        camera.OrthographicSize = MathF.Max(parcel.Depth / 2 + 12, (parcel.Width / 2 + 12) * 9 / 16);
        camera.Transform.SetPose(parcel.At(0, parcel.Depth / 2).At(parcel.Level + 60), Turn.Look(-Vector3.UnitY, parcel.Inwards.At(0)));
        world.Focus = parcel.Area.Middle.At(0);
        Steps(2);
        Until(() => world.IsComplete && Models.Baking.IsCompleted, "tiles and models are baked", 300);
        Picture(parcel.Plan.Id);
    }
}
