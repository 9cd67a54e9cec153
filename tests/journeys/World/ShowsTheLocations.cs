using System.Numerics;
using Kr;
using Kr.Content;
using Kr.Content.Modelling;
using Kr.Content.World;
using Kr.Content.World.TestTrack;
using Kr.Engine;

namespace Journeys;

/// <summary>
/// Each location from above, with the places where machines (green), goods (blue) and the menu (red) are, and at the beginning, in the
/// middle and at the end of its film. ONLY=HomebaseEVO1,SteelFactory picks some.
/// </summary>
public sealed class ShowsTheLocations : WorldViews
{
    private SceneObject marks = null!;

    protected override void Play()
    {
        SceneLoad load = Scenes.Load(AllScenes.Game, additive: false);
        Until(() => load.IsOver, "the world is loaded", 200);
        FreeCamera.Create(Vector3.One, Vector3.Zero);
        string[]? wanted = Environment.GetEnvironmentVariable("ONLY")?.Split(',');
        foreach (Place place in AllPlaces.Definitions)
        {
            if (wanted is not null && !wanted.Contains(place.Id)) continue;
            Parcel parcel = Layout.Shared[place.Id];
            ShowPlan(place, parcel);
            ShowFilm(place, parcel);
        }
    }

    private void ShowPlan(Place place, Parcel parcel)
    {
        marks = new SceneObject("Marks");
        foreach (KrPoint stand in WorldPlaces.JumpPoints(parcel))
            Mark(stand.position, stand.rotation, new(2.5f, 0.5f, 12), new(0, 0, 6), new(0.2f, 0.9f, 0.2f));
        if (place.Goods is { } goods) Mark(parcel, goods, 0.5f, new(0.2f, 0.4f, 1));
        Mark(parcel, place.House, 0.5f, new(1, 0.2f, 0.1f));
        foreach (Chute chute in place.Chutes)
            Mark(parcel, new(chute.Mouth.X - 1, chute.Mouth.Z - 1, chute.Mouth.X + 1, chute.Mouth.Z + 1), 30, new(1, 0.9f, 0.1f));
        Camera camera = Camera.Main!;
        camera.OrthographicSize = MathF.Max(parcel.Depth / 2 + 12, (parcel.Width / 2 + 12) * 9 / 16);
        Look(parcel.At(0, parcel.Depth / 2).At(parcel.Level + 60), Turn.Look(-Vector3.UnitY, parcel.Inwards.At(0)));
        Picture($"{place.Id}-plan");
        marks.Destroy();
        camera.OrthographicSize = 0;
    }

    private void Mark(Parcel parcel, Plot plot, float height, Color colour) => Mark(
        parcel.At(plot.Middle.X, plot.Middle.Y).At(parcel.Level), Turn.Look(parcel.Inwards.At(0)), new(plot.Size.X, height, plot.Size.Y),
        Vector3.Zero, colour);

    private void Mark(Vector3 at, Quaternion turn, Vector3 size, Vector3 middle, Color colour)
    {
        var mark = new SceneObject("Mark", marks);
        mark.Transform.SetPose(at + Vector3.Transform(middle, turn), turn);
        mark.Add<MeshRenderer>(box =>
        {
            box.Mesh = KrMeshCreator.CubeCenterBottom(size.X, size.Y, size.Z, "Mark", Color.White);
            box.Material = Models.Material;
            box.Tint = colour;
        });
    }

    private void ShowFilm(Place place, Parcel parcel)
    {
        Vector3[] way = place.Film.Way;
        int last = way.Length - 1;
        foreach (var (name, at, looks) in new[] { ("begin", way[0], place.Film.Looks[0]), ("end", way[last], place.Film.Looks[^1]) })
        {
            Camera.Main!.FieldOfView = 60;
            Vector3 eye = In(parcel, at);
            Look(eye, Turn.Look(In(parcel, looks) - eye));
            Picture($"{place.Id}-{name}");
        }
    }

    private static Vector3 In(Parcel parcel, Vector3 spot) => parcel.At(spot.X, spot.Z).At(parcel.Level + spot.Y);

    private void Look(Vector3 eye, Quaternion turn)
    {
        Camera.Main!.Transform.SetPose(eye, turn);
        LoadRound(eye);
    }
}
