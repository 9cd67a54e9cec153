using System.Numerics;
using Kr;
using Kr.Engine;
using Kr.MachineSystem;

namespace Game.Tests;

/// <summary>A machine with four views that the player drives, on level ground.</summary>
public abstract class CameraFixture : MachinesFixture
{
    protected static readonly Vector3 Place = new(50, 10, 50);

    protected CameraFixture()
    {
        KrLayerManager.Instance.earth = KrLayerManager.Mask(KrLayer.DigableGround);
        KrLayerManager.Instance.cameraPositionCollision = KrLayerManager.Mask(KrLayer.Default, KrLayer.DigableGround);
        AddInputAndCamera();
        Machine = Truck((machine, chassis) =>
        {
            Body = chassis.Get<Body>()!;
            Chase = View<KrCameraTargetVehicle>(chassis, KrMachineState.Drive, view =>
            {
                view.defaultForState = true;
                view.targetRigidbody = Body;
                view.forwardTarget = chassis.Transform;
            });
            Cab = View<KrCameraTargetInterieur>(chassis, KrMachineState.Drive, view =>
            {
                view.initPosition = new(0.5f, 2, 1);
                view.targetRigidbody = Body;
            });
            Around = View<KrCameraTargetOrbit>(chassis, KrMachineState.Function1, view => view.defaultForState = true);
            Fixed = View<KrCameraTargetStatic>(chassis, KrMachineState.Function1);
        });
        Drive(Machine);
    }

    protected KrVehicle Machine { get; }

    protected Body Body { get; private set; } = null!;

    protected KrCameraTargetVehicle Chase { get; private set; } = null!;

    protected KrCameraTargetInterieur Cab { get; private set; } = null!;

    protected KrCameraTargetOrbit Around { get; private set; } = null!;

    protected KrCameraTargetStatic Fixed { get; private set; } = null!;

    protected static KrCameraManager Manager => KrCameraManager.Instance;

    protected static Transform Eye => KrCameraManager.CurrentCamera!.Transform;

    protected static T View<T>(SceneObject chassis, KrMachineState state, Action<T>? set = null) where T : KrCameraTarget, new()
    {
        T view = Add<T>(chassis, typeof(T).Name, state, view =>
        {
            view.zoomMin = 10;
            view.type = KrCameraType.Vehicle;
        });
        set?.Invoke(view);
        view.Transform.LocalPosition = new(0, 2, 0);
        return view;
    }

    protected static void Pass(float seconds) => Frames((int)MathF.Round(seconds / Clock.Step));

    protected static SceneObject Wall(Vector3 at, Vector3 size, KrLayer layer = KrLayer.Default)
    {
        var wall = new SceneObject("wall") { Layer = (int)layer };
        wall.Transform.Position = at;
        wall.Add<BoxCollider>(box => box.Size = size);
        return wall;
    }
}
