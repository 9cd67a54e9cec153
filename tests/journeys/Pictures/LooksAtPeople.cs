/*
 * Shows people in rows for judging their models and poses by eye, in one of two ways. Pedestrians
 * and labourers are registered models whose rigs Gait poses, and they are seen through the shared
 * list of views. Guests are drawn by Figures straight into a Structure, one row for each activity,
 * with two pictures per row.
 */
using System.Numerics;
using Kr.Content;
using Kr.Content.Modelling;
using Kr.Content.World.Buildings;
using Kr.Content.World.Finishing;
using Kr.Content.World.Traffic;
using Kr.Engine;

namespace Journeys;

/// <summary>People of the streets and yards in a row, each at another moment of a step, and close up, for whoever draws them.</summary>
public sealed class LooksAtPeople : ModelJourney
{
    /// <summary>
    /// `Apart` is the spacing in metres; `Moment` is how much further into the walk each next
    /// person is, so the fourth stands at 0.39.
    /// </summary>
    private const float Apart = 0.95f, Moment = 0.13f;

    /// <summary>
    /// Apart from Guest, which has its own branch in Play, a case is the beginning of the model
    /// names it shows.
    /// </summary>
    public override IEnumerable<string> Cases => ["Pedestrian", "Labourer", "Guest"];

    public override (int Width, int Height) WindowSize => (1600, 900);

    /// <summary>
    /// The order counts: Play takes entry 0 again for the far picture and entry 1 for the people at
    /// work.
    /// </summary>
    private static readonly (string Name, Vector3 Eye, Vector3 Target, float View)[] views =
        [("row", new(2.5f, 1.5f, 9.5f), new(0, 0.9f, 0), 22), ("from a cab", new(-3, 5.5f, 10), new(0, 0.8f, 0), 22),
            ("back", new(-4, 2, -9), new(-0.4f, 0.9f, 0), 22), ("faces", new(-2.8f, 1.65f, 3), new(-3.3f, 1.45f, 0), 40),
            ("other faces", new(2.6f, 1.65f, 3), new(2.9f, 1.45f, 0), 40)];

    protected override void Play()
    {
        SetTheScene();
        if (Case == "Guest")
        {
            LookAtGuests();
            return;
        }
        var rigs = new List<ModelRig>();
        string[] names = [.. AllModels.Names.Where(name => name.StartsWith(Case, StringComparison.Ordinal))];
        foreach (var (i, name) in names.Index())
        {
            SceneObject person = Models.Create(name)!;
            // Centres the row whatever the number of models: five of them stand from -1.9 to 1.9.
            person.Transform.Position = new((i - (names.Length - 1) / 2f) * Apart, 0.01f, 0);
            ModelRig rig = person.Get<ModelRig>()!;
            rig.Enabled = false; // the walk poses all limbs
            Gait.Walk(rig, i * Moment);
            rigs.Add(rig);
        }
        foreach (var (name, eye, target, view) in views) Show(name, eye, target, view);
        ShowFar("far", views[0].Eye, views[0].Target, views[0].View);
        // The working pose goes onto the same rigs and replaces the walk, so it has to wait until
        // the walking pictures are taken.
        if (Case != "Labourer") return;
        foreach (var (i, rig) in rigs.Index()) Gait.Work(rig, i, i);
        Show("at work", views[1].Eye, views[1].Target, views[1].View);
    }

    /// <summary>Those who use what has been built, in rows: each does what the row is about in another way.</summary>
    private void LookAtGuests()
    {
        // Eight figures 1.3 m apart reach from -4.55 to 4.55.
        const int InRow = 8;
        const double TowardsCamera = -80;
        (string Name, Action<Form, int> Pose)[] rows =
        [
            ("standing", Figures.Stand), ("talking", Figures.Talk), ("cheering", Figures.Cheer), ("watching", Figures.Watch),
            ("sitting", static (f, who) => f.At((0, 0, 0), () => Furniture.Bench(f)).At((0, 0, 0), () => Figures.Sit(f, who))),
            ("dining", static (f, who) => f.At((0, 0, 0.74), () => Furniture.Table(f, Paints.ShopRed, hasShade: false)).At((0, 0, 0),
                () => Figures.Sit(f, who))),
            ("lounging", Figures.Lounge), ("kneeling", Figures.Kneel), ("running", Figures.RunOn),
            ("winning", Figures.Win), ("marvelling", Figures.Marvel), ("ducking", Figures.Duck),
            ("walking", Figures.Walk), ("on the ground", static (f, who) => Figures.Sit(f, who, 0.06)), ("bathing", Figures.Bathe),
            ("children", Figures.CheeringChild), ("kneeling children", Figures.KneelingChild),
            ("music", static (f, who) => Figures.PlayHorn(f, who)),
            ("climbing", static (f, who) => Figures.Climb(f, who, Paints.ShopRed, static (_, _) => 0.4)),
        ];
        foreach (var (i, row) in rows.Index())
        {
            var shape = new Structure(row.Name, f =>
            {
                // The number handed to the pose varies the figure: row 2 gets 2, 5, 8 and so on up
                // to 23. Adding the row's index keeps neighbouring rows from starting with the
                // same one.
                for (int who = 0; who < InRow; who++)
                    f.At((0, 0, (who - (InRow - 1) / 2.0) * 1.3), () => row.Pose(f, who * 3 + i), yaw: TowardsCamera);
            });
            // A Structure holds its people in meshes apart from its near mesh, so both are placed;
            // with the near mesh alone the figures in `People` would be missing from the picture.
            SceneObject[] placed = [.. shape.People.Select(static people => people.Mesh).Append(shape.Near).Select(Place)];
            Show(row.Name, new(-1.5f, 1.9f, -8), new(0, 0.8f, 0), 36);
            Show(row.Name + " near", new(-1.6f, 1.45f, -2.9f), new(-1.9f, 1.05f, 0), 40);
            // Rows share one place in front of the camera, so every mesh of this one is removed
            // before the next is built.
            foreach (SceneObject people in placed) people.Destroy();
        }
    }
}
