/*
 * Creates the managers as children of one root that is kept when scenes change. Each is configured
 * by an optional method while it is being added, and its place in the list becomes its initOrder.
 * The layer masks come first.
 */
using Kr.Content.Effects;
using Kr.Content.Fleet;
using Kr.Content.Places;
using Kr.Engine;
using Kr.MachineSystem;
using Kr.Mission;
using Kr.Scene.Terrain;
using Kr.Sound;
using Kr.Threading;
using Kr.UI;
using Kr.VisualFx;
using static Kr.KrLayerManager;

namespace Kr.Content;

/// <summary>All managers, which stay while worlds come and go. They are set up in the order in which they stand here.</summary>
internal static class MainScene
{
    private static readonly int ground = Mask(KrLayer.Default, KrLayer.DigableGround, KrLayer.PavingGround),
        machines = Mask(KrLayer.M_CompIgnore, KrLayer.M_Comp, KrLayer.M_Body, KrLayer.M_CompIgnore_Active);

    public static void Build()
    {
        Tips.Register();
        var root = new SceneObject("Managers") { KeepAcrossScenes = true };
        // Captured by Add below and counted up there: KrLayerManager gets 0, KrTagManager 1,
        // KrUIManager 16. A line inserted in the list shifts those after it.
        int order = 0;
        Add<KrLayerManager>(SetLayers);
        Add<KrTagManager>();
        Add<KrThreading>();
        Add<KrSoundManager>(WorldSounds.Set);
        Add<KrInputManager>();
        Add<KrCameraManager>();
        Add<KrAdministration>();
        Add<KrVisualFxSystem>(EffectsSetUp.Set);
        Add<KrTerrainManager>();
        Add<KrPositionManager>();
        Add<KrLocationManager>(YardPlaces.Set);
        Add<KrEconomyManager>();
        Add<KrConstructionSiteManager>();
        Add<KrMissionManager>();
        Add<KrCargoManager>();
        Add<KrMachineManager>(Catalogue.Set);
        Add<KrUIManager>(manager => manager.preventFromClearing = true); // a restart happens behind its pictures

        // The number is set before the manager's own set-up runs, so that method could still
        // override it.
        void Add<T>(Action<T>? set = null) where T : KrManagerBase, new() => new SceneObject(typeof(T).Name, root).Add<T>(manager =>
        {
            manager.initOrder = order++;
            set?.Invoke(manager);
        });
    }

    private static void SetLayers(KrLayerManager layers)
    {
        int cargo = Mask(KrLayer.CargoObject);
        // Must come before solidObjects, which reads this field back to include it.
        layers.solidDynamicObjects = machines | cargo | Mask(KrLayer.NPC_Systems);
        layers.solidObjects = ground | layers.solidDynamicObjects | Mask(KrLayer.SolidPassThrough, KrLayer.GroundManipulator);
        layers.machineLayers = machines;
        layers.wheelCollision = ground | cargo;
        layers.contextMenuObjects = machines | cargo | Mask(KrLayer.ContextMenuTrigger);
        // Only the ground that is not paving, unlike the ground mask used for wheels and cameras.
        layers.earth = Mask(KrLayer.Default, KrLayer.DigableGround);
        layers.cameraPositionCollision = layers.cameraSphereCollision = ground;
    }
}
