/*
 * Sets up the open world for journeys that only take pictures of it. Begin registers the content
 * and builds the main scene with the managers; LoadWorld then loads the game scene and starts the
 * grid round a bare focus object; LoadRound moves that focus and waits for tiles and models.
 * LoadWorld must therefore come before LoadRound, which relies on the grid's target being set.
 */
using System.Numerics;
using Kr;
using Kr.Content;
using Kr.Content.Modelling;
using Kr.Engine;
using Kr.Persistence;
using Kr.Scene.GridSystem;
using Kr.Scene.Terrain;
using Kr.VisualFx;

namespace Journeys;

/// <summary>Pictures of the open world from anywhere, without a company: the tiles round a place are loaded first.</summary>
public abstract class WorldViews : Journey
{
    public override bool IsLong => true;

    protected override bool IsInOpenWorld => true;

    /// <summary>Tiles across that are shown from close by.</summary>
    protected virtual int Reach => 9;

    protected override void Begin()
    {
        AllModels.Register();
        AllScenes.Register();
        MainScene.Build(typeof(KrLayerManager), typeof(KrInputManager), typeof(KrCameraManager), typeof(KrVisualFxSystem),
            typeof(KrTerrainManager), typeof(KrPersistenceManager), typeof(KrPoolManager), typeof(KrGridManager));
    }

    protected void LoadWorld()
    {
        AwaitManagers();
        SceneLoad load = Scenes.Load(AllScenes.Game, additive: false);
        Until(() => load.IsOver, "the world is loaded", 200);
        KrGridManager grid = KrGridManager.Instance;
        // Target and sizes are set before InitGrid, so that the grid starts with them.
        grid.target = new SceneObject("Focus").Transform;
        grid.useDebugGridValues = true;
        grid.debugInnerSize = Reach;
        grid.debugLowPolyRings = 0;
        grid.InitGrid();
        KrPoolManager.Instance.colliderOrigin = grid.target;
        ((IKrLoadingPart)KrPoolManager.Instance).OnSceneStands();
    }

    /// <summary>Loads everything round a place.</summary>
    protected void LoadRound(Vector3 place)
    {
        KrGridManager.Instance.target!.Position = place;
        // The steps give the managers time to notice the new place before the wait begins.
        Steps(2);
        AwaitTiles();
        Until(static () => Models.Baking.IsCompleted, "the models are baked", 300);
    }

    protected void AwaitTiles() => Until(static () =>
    {
        // The pool's update is triggered again at each poll, before the ground is asked about.
        KrPoolManager.Instance.TriggerUpdateAction();
        return ((IKrLoadingPart)KrPersistenceManager.Instance).IsGroundLoaded;
    }, "the tiles are there", 300);
}
