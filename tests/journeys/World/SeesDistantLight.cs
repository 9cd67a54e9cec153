/*
 * Pictures the home base from afar by day and by night, each time with and without shadows. Begin
 * builds the scene from the managers that it names, and Play loads the world and waits for the
 * light map before it places the camera. How the light looks isn't checked here, only pictured.
 */
using System.Numerics;
using Kr;
using Kr.Content;
using Kr.Content.World;
using Kr.Engine;
using Kr.Persistence;
using Kr.Scene.GridSystem;
using Kr.Scene.Terrain;
using Kr.Threading;
using Kr.VisualFx;

namespace Journeys;

/// <summary>Light maps: shadows and street lamps on ground that is too far away for real ones, or where shadows are switched off.</summary>
public sealed class SeesDistantLight : WorldViews
{
    protected override int Reach => 5;

    protected override void Begin()
    {
        AllModels.Register();
        AllScenes.Register();
        MainScene.Build(typeof(KrLayerManager), typeof(KrThreading), typeof(KrInputManager), typeof(KrCameraManager),
            typeof(KrVisualFxSystem), typeof(KrTerrainManager), typeof(KrPersistenceManager), typeof(KrPoolManager), typeof(KrGridManager));
    }

    protected override void Play()
    {
        LoadWorld();
        ((IKrLoadingPart)KrVisualFxSystem.Instance).OnLoadGround();
        Vector3 home = Layout.Shared["HomebaseEVO1"].At(0, 5).At(0);
        // The camera's offsets below count from the ground, so the height of 0 is replaced first.
        home.Y = Layout.Shared.Ground.HeightAt(home.OnMap());
        LoadRound(home);
        Int2 tile = Tile.IndexOf(home);
        // Without this wait the pictures could be taken before the map is there.
        Until(() => KrVisualFxSystem.lightMapArray.LightMapLoaded(tile), "the light map is there", 60);
        PictureSettings.Apply(QualityOr(PictureLevel.Medium));
        Camera eye = Camera.Main!;
        // About 150 units from home: 60 aside, 45 up and 130 back.
        eye.Transform.Position = home + new Vector3(-60, 45, -130);
        eye.Transform.LookAt(home + new Vector3(0, 0, 20));

        foreach (var (name, hour) in new[] { ("day", 0.42f), ("night", 0.9f) })
        {
            KrVisualFxSystem.Instance.SetDaytime(hour, instant: true);
            Pass(1);
            Picture(name);
            PictureSettings.Shadows = false;
            Picture(name + " without shadows");
            // Switched on again so that the next hour also starts with shadows.
            PictureSettings.Shadows = true;
        }
    }
}
