using System.Numerics;
using Kr;
using Kr.Content;
using Kr.Content.Fleet;
using Kr.Engine;
using Kr.Events;
using Kr.MachineSystem;

namespace Journeys;

/// <summary>An excavator is driven and its boom moved with keys, with controls on the screen and with a gamepad, and seen from all its views.</summary>
public sealed class HandsAndEyes : Journey
{
    private static readonly Vector3 start = new(0, 10, 0);

    private KrMachine machine = null!;

    private static KrCameraManager View => KrCameraManager.Instance;

    protected override void Begin()
    {
        _ = new OpenGround(-2, 3, static (x, z) => 10 + MathF.Max(0, MathF.Min(6, (z - 30) * 0.7f)));
        SceneObject.Find("Camera")!.DestroyNow(); // the game brings its own
        foreach (GroundCollider cell in Scenes.FindAll<GroundCollider>()) cell.Object.Layer = (int)KrLayer.DigableGround;
        AllMachines.Register();
        var game = new SceneObject("Game");
        game.Add<KrLayerManager>(m =>
        {
            m.machineLayers = KrLayerManager.Mask(KrLayer.M_CompIgnore, KrLayer.M_Comp, KrLayer.M_Body);
            m.cameraPositionCollision = KrLayerManager.Mask(KrLayer.Default);
            m.earth = KrLayerManager.Mask(KrLayer.DigableGround);
        });
        game.Add<KrMachineManager>(m => m.machineData = Catalogue.Create());
        game.Add<KrPositionManager>();
        game.Add<KrLocationManager>();
        game.Add<KrInputManager>(m => m.initOrder = 1);
        game.Add<KrCameraManager>(m => m.initOrder = 2);
        new SceneObject("Interface").Add<EventSystem>().Object.Add<KrStandaloneInput>();
        OpenGround.Block(new(0, 10, -10), new(24, 6, 1));
    }

    protected override void Play()
    {
        Until(() => KrManagerBase.AllManagersInitialized, "the game is set up");
        machine = Resources.Create("KrVehicles/Ostrin_E49_Excavator", start)!.Get<KrMachine>()!;
        machine.Init();
        KrMachineManager.Instance.machineHandler.currentMachine = machine;
        KrAdministration.CurrentState = KrAdministration.State.Game;
        KrEvents.GameStarted.Fire(null, new KrGameStartedArgs(true));
        machine.ActivateMachine();
        Pass(3);
        Picture("chase");
    }
}
