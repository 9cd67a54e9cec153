using System.Numerics;
using Kr;
using Kr.Content.World;
using Kr.Engine;
using Kr.VisualFx;

namespace Journeys;

/// <summary>
/// Takes the pictures of the company's home bases: of each building that can be bought, and of the whole yard with whichever of them stand.
/// Run it with --keep when the yards have changed.
/// </summary>
public sealed class TakesYardPictures : ResultViews, IKeepsPictures
{
    /// <summary>The eye and what it looks at: to the right of the yard's middle, up, and away from the street.</summary>
    private readonly record struct View(Vector3 Eye, Vector3 Target, float Field);

    private const float Forenoon = 0.42f;

    private static readonly View yard = new(new(47, 11, -47), new(-9, 1, 3), 46), workshop = new(new(-25, 2.6f, -1), new(-33, 4, 24), 44),
        gasStation = new(new(14, 3.4f, -6), new(32, 2.6f, -22), 46);

    private KrEVOStage stage;

    public override IEnumerable<string> Cases => Stages;

    public override (int Width, int Height) WindowSize => (1120, 500);

    public KeptPicture PlaceOf(string picture) => new($"content/Pictures/UI/Extensions/{picture}.webp", Width: 680, Quality: 80);

    protected override void Play()
    {
        PictureSettings.Apply(PictureLevel.High);
        stage = Enum.Parse<KrEVOStage>(Case);
        LoadWorld();
        KrVisualFxSystem.Instance.SetDaytime(Forenoon, instant: true);
        Take(yard, $"Yard_{stage}");
        KrPoolManager.Instance.UpdateVisualsWorkshop(stage, show: true);
        Take(yard, $"Yard_{stage}_Workshop");
        Take(workshop, $"Workshop_{stage}");
        KrPoolManager.Instance.UpdateVisualsGasstation(stage, show: true);
        Take(yard, $"Yard_{stage}_Workshop_GasStation");
        Take(gasStation, $"GasStation_{stage}");
        KrPoolManager.Instance.UpdateVisualsWorkshop(stage, show: false);
        Take(yard, $"Yard_{stage}_GasStation");
    }

    private void Take(View view, string name)
    {
        Parcel home = Layout.Shared[KrLocationManager.GetHomebaseID(stage)];
        LoadRound(home.FromMiddle(0));
        Camera.Main!.FieldOfView = view.Field;
        Camera.Main.Transform.Position = PlaceOn(home, view.Eye);
        Camera.Main.Transform.LookAt(PlaceOn(home, view.Target));
        for (int i = 0; i < 60; i++, Thread.Sleep(4)) Step(); // the grass grows
        Picture(name);
    }
}
