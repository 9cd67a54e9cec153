/*
 * Loads the yard as the only scene, waits until it is built and its models are baked, then moves
 * one camera through five views and takes a picture of each.
 */
using System.Numerics;
using Kr.Content;
using Kr.Content.Kit;
using Kr.Content.Places;
using Kr.Engine;

namespace Journeys;

/// <summary>The building yard with its machines, seen from several sides.</summary>
public sealed class ShowsTheYard : Journey
{
    protected override void Begin()
    {
        AllModels.Register();
        Yard.Register();
    }

    protected override void Play()
    {
        SceneLoad load = Scenes.Load(Yard.SceneName, additive: false);
        Until(() => load.IsOver, "the yard is loaded");
        Check(!load.HasFailed, "the yard was built");
        // Pictures taken before the baking ends could lack the models' shade.
        Await(() => Models.Baking.IsCompleted, "the models have their shade", 300);

        Camera camera = FreeCamera.Create(Yard.Middle + new Vector3(30, 4.5f, -36), Yard.Middle + new Vector3(-4, 2.5f, 6));
        Look("gate", new(30, 5.5f, -34), new(-6, 1.5f, 6));
        Look("court", new(3, 2.2f, -4), new(-16, 1.8f, 12));
        Look("crane", new(25, 2.4f, -8), new(10, 3.5f, 12));
        Look("heap", new(38, 2.6f, -7), new(53, 2.4f, 7));
        Look("road", new(30, 2.0f, -43), new(70, 3, -55));

        // Eye and target are offsets from the yard's middle, and two steps run between moving the
        // camera and taking the picture.
        void Look(string name, Vector3 eye, Vector3 target)
        {
            camera.Transform.Position = Yard.Middle + eye;
            camera.Transform.LookAt(Yard.Middle + target);
            Steps(2);
            Picture(name);
        }
    }
}
