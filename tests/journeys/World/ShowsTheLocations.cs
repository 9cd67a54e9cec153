/*
 * Takes three pictures of each place: a plan from above with coloured boxes on it, then the views
 * at both ends of its film. Play finds the Place and the Parcel under the same case id and hands
 * them to ShowPlan and ShowFilm. Both steer the one main camera through Look, so the plan has to
 * clear its boxes and its projection before the film's turn. Positions are given relative to the
 * parcel and become world positions through its At and Level.
 */
using System.Numerics;
using Kr;
using Kr.Content;
using Kr.Content.Modelling;
using Kr.Content.World;
using Kr.Engine;

namespace Journeys;

/// <summary>
/// Each location from above, with the places where machines (green), goods (blue) and the menu (red) are, and at the beginning
/// and the end of its film.
/// </summary>
public sealed class ShowsTheLocations : WorldViews
{
    private SceneObject marks = null!;

    public override IEnumerable<string> Cases => AllPlaces.Definitions.Select(static place => place.Id);

    protected override void Play()
    {
        LoadWorld();
        Place place = AllPlaces.Get(Case);
        Parcel parcel = Layout.Shared[Case];
        ShowPlan(place, parcel);
        ShowFilm(place, parcel);
    }

    private void ShowPlan(Place place, Parcel parcel)
    {
        marks = new SceneObject("Marks");
        // The box is 12 long and its middle lies 6 ahead, so it begins at the stand and reaches
        // forwards from it.
        foreach (KrPoint stand in WorldPlaces.JumpPoints(parcel))
            Mark(stand.position, stand.rotation, new(2.5f, 0.5f, 12), new(0, 0, 6), new(0.2f, 0.9f, 0.2f));
        if (place.Goods is { } goods) Mark(parcel, goods, 0.5f, new(0.2f, 0.4f, 1));
        Mark(parcel, place.House, 0.5f, new(1, 0.2f, 0.1f));
        foreach (Chute chute in place.Chutes)
            Mark(parcel, new(chute.Mouth.X - 1, chute.Mouth.Z - 1, chute.Mouth.X + 1, chute.Mouth.Z + 1), 30, new(1, 0.9f, 0.1f));
        Camera camera = Camera.Main!;
        // The larger need wins, with 12 to spare on each side. A parcel 60 deep and 160 wide needs
        // 42 for its depth but 92 * 9 / 16 = 51.75 for its width.
        camera.OrthographicSize = MathF.Max(parcel.Depth / 2 + 12, (parcel.Width / 2 + 12) * 9 / 16);
        Look(parcel.At(0, parcel.Depth / 2).At(parcel.Level + 60), Turn.Look(-Vector3.UnitY, parcel.Inwards.At(0)));
        Picture("plan");
        marks.Destroy();
        // Without this the film's pictures, which set a field of view, would still have the plan's
        // orthographic size.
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
            Picture(name);
        }
    }

    private static Vector3 In(Parcel parcel, Vector3 spot) => parcel.At(spot.X, spot.Z).At(parcel.Level + spot.Y);

    private void Look(Vector3 eye, Quaternion turn)
    {
        Camera.Main!.Transform.SetPose(eye, turn);
        LoadRound(eye);
    }
}
