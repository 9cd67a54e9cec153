/*
 * Loads the game scene with its terrain and pictures the building yard from five sides with a free
 * camera. Play waits for the scene, then for the field and the models, before the local Look moves
 * the camera and takes each picture.
 */
using System.Numerics;
using Kr.Content;
using Kr.Content.Modelling;
using Kr.Content.World.TestTrack;
using Kr.Engine;
using Kr.Scene.Terrain;

namespace Journeys;

/// <summary>The building yard with its machines, seen from several sides.</summary>
public sealed class ShowsTheYard : Journey
{
    protected override void Begin()
    {
        AllModels.Register();
        AllScenes.Register();
        MainScene.Build(typeof(KrTerrainManager));
    }

    protected override void Play()
    {
        SceneLoad load = Scenes.Load(AllScenes.Game, additive: false);
        Until(() => load.IsOver, "the yard is loaded");
        Check(!load.HasFailed, "the yard was built");
        // The end of the load doesn't yet mean that the field is ready. Single also demands that
        // there is exactly one terrain site.
        Until(() => Scenes.FindAll<KrTerrainSite>().Single().IsReady, "the field is there");
        Pass(3);
        AwaitModels();

        Camera camera = FreeCamera.Create(Yard.Middle + new Vector3(30, 4.5f, -36), Yard.Middle + new Vector3(-4, 2.5f, 6));
        Look("gate", new(30, 5.5f, -34), new(-6, 1.5f, 6));
        Look("field", new(30, 6, -12), new(75, 0, 25));
        Look("hill", new(-70, 6, -62), new(-115, 3, 0));
        Look("road", new(6, 2.6f, -42), new(90, 1.5f, -44));
        Look("above", new(40, 120, -190), new(-10, 0, -20));

        // Eye and target are offsets from the middle of the yard, not world positions.
        void Look(string name, Vector3 eye, Vector3 target)
        {
            camera.Transform.Position = Yard.Middle + eye;
            camera.Transform.LookAt(Yard.Middle + target);
            Steps(2);
            Picture(name);
        }
    }
}
