/*
 * Loads the game's scene, puts three machines into its yard as plain models and takes two pictures
 * with a free camera. Begin registers the models and scenes that Play then needs. Between the
 * pictures the truck and the excavator are moved, while the dozer stays, so the order of the calls
 * in Play decides what each picture shows. Positions are offsets from the middle of the yard.
 */
using System.Globalization;
using System.Numerics;
using Kr.Content;
using Kr.Content.Modelling;
using Kr.Content.World.TestTrack;
using Kr.Engine;
using Kr.Scene.Terrain;

namespace Journeys;

/// <summary>
/// Takes the pictures behind the start menu and the loading screen, in the yard on a late summer evening.
/// </summary>
public sealed class TakesBackgrounds : Journey, IKeepsPictures
{
    /// <summary>A little warmer than they were taken.</summary>
    private static readonly float[] warmth =
    [
        1.06f, 0.03f, 0, 0, 0,
        0.01f, 0.99f, 0, 0, 0,
        0, 0.02f, 0.84f, 0, 0,
        0, 0, 0, 1, 0,
    ];

    public override bool IsLong => true;

    public override (int Width, int Height) WindowSize => (3840, 2160);

    /// <summary>
    /// The name of a picture carries its width: "1920x1080_Background_LoadingScreen" is kept 1920
    /// wide, though the window is 3840. A name that does not begin with a number and an "x" makes
    /// the parsing throw.
    /// </summary>
    public KeptPicture PlaceOf(string picture) =>
        new($"content/Pictures/UI/Backgrounds/{picture}.webp", Width: WidthOf(picture), Quality: 86) { Colors = warmth };

    /// <summary>Nothing moves behind the start menu, so it is looked at longer, also on the largest screens.</summary>
    private static int WidthOf(string picture) => int.Parse(picture.Split('x')[0], CultureInfo.InvariantCulture);

    protected override void Begin()
    {
        PictureSettings.Apply(PictureLevel.Showcase);
        AllModels.Register();
        AllScenes.Register();
        MainScene.Build(typeof(KrTerrainManager));
    }

    protected override void Play()
    {
        SceneLoad load = Scenes.Load(AllScenes.Game, additive: false);
        Until(() => load.IsOver, "the yard is loaded");
        // The site can only be looked for once the scene is loaded. Single throws unless there is
        // exactly one, here as for the sun below.
        Until(() => Scenes.FindAll<KrTerrainSite>().Single().IsReady, "the field is there");
        Scenes.FindAll<SunLight>().Single().Transform.LocalRotation = Turn.Euler(10, 78, 0);
        SceneObject excavator = Put("Ostrin_E49_Excavator", new(81.2f, 0, 21.5f), 112);
        SceneObject truck = Put("Velk_A40_ArticulatedTruck", new(61, 0, 17), 140);
        Put("Ostrin_Z80_Dozer", new(73, 0, 41), 215);
        Pass(3);
        AwaitModels();

        // This first pose is only a start; Look sets another before each picture.
        Camera camera = FreeCamera.Create(Yard.Middle, Yard.Middle + Vector3.UnitZ);
        Look("3840x2160_Background_StartMenu_v2", new(71, 2.1f, -4), new(73, 4.1f, 30));
        // Moved only after the first picture is taken, since both pictures use the same machines.
        Place(truck, new(69.9f, 0, 20.7f), 192);
        Place(excavator, new(81, 0, 14.5f), 318);
        Look("1920x1080_Background_LoadingScreen", new(60, 1.7f, 6), new(84, 4.2f, 26));

        void Look(string name, Vector3 eye, Vector3 target)
        {
            camera.Transform.Position = Yard.Middle + eye;
            camera.Transform.LookAt(Yard.Middle + target);
            // Lets the new pose, and machines that were just moved, take effect before the
            // picture.
            Steps(2);
            Picture(name);
        }
    }

    private static SceneObject Put(string name, Vector3 at, float yaw)
    {
        SceneObject machine = Models.Create(name)!;
        Place(machine, at, yaw);
        return machine;
    }

    /// <summary>
    /// Sets the whole pose, so a second call replaces the first and does not add to it.
    /// </summary>
    private static void Place(SceneObject machine, Vector3 at, float yaw) =>
        machine.Transform.SetPose(Yard.Middle + at, Turn.Euler(0, yaw, 0));
}
