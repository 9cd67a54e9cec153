using System.Numerics;
using Kr;
using Kr.Content;
using Kr.Content.Modelling;
using Kr.Content.World.TestTrack;
using Kr.Engine;
using Kr.MachineSystem;
using Kr.UI;

namespace Journeys;

/// <summary>
/// Small pictures of every machine, for a look at all of them at once: from four sides, or from the driver's seat. "montage" makes sheets
/// of them: montage out/LooksOverTheFleet-sides-* -tile 8x -geometry 480x300+2+2 fleet.jpg
/// </summary>
public sealed class LooksOverTheFleet : Journey
{
    private const string Sides = "sides", Seats = "seats";

    public override IEnumerable<string> Cases => [Sides, Seats];

    public override bool IsLong => true;

    public override (int Width, int Height) WindowSize => (640, 400);

    protected override void Begin()
    {
        if (Case == Seats) base.Begin();
        else AllModels.Register();
    }

    protected override void Play()
    {
        if (Case == Seats) SitInAll();
        else GoRoundAll();
    }

    private void GoRoundAll()
    {
        PictureSettings.Apply(QualityOr(PictureLevel.High));
        new SceneObject("Sun").Add<SunLight>().Transform.LocalRotation = Turn.Euler(42, 30, 0);
        Sky.Exposure = 1.3f;
        Camera camera = new SceneObject("Camera") { Tag = "MainCamera" }.Add<Camera>(static c => c.FieldOfView = 30);
        foreach (string name in AllModels.Machines)
        {
            SceneObject machine = Models.Create(name)!;
            AwaitModels();
            Steps(2);
            GoRound(camera, machine, name);
            machine.Destroy();
        }
    }

    private void GoRound(Camera camera, SceneObject machine, string name)
    {
        Bounds bounds = machine.GetInChildren<MeshRenderer>()!.WorldBounds;
        foreach (MeshRenderer part in machine.GetAllInChildren<MeshRenderer>()) bounds = bounds.Including(part.WorldBounds);
        for (int side = 0; side < 4; side++)
        {
            Vector3 towards = Vector3.Transform(Vector3.UnitZ, Turn.Euler(-16, 40 + 90 * side, 0));
            camera.Transform.Position = bounds.Center + towards * (bounds.Extents.Length() * 2.9f);
            camera.Transform.LookAt(bounds.Center);
            Steps(2);
            Picture($"{name} {side}");
        }
    }

    private void SitInAll()
    {
        TakeTheSeat();
        KrMachine.MachineID? last = null;
        foreach (string name in Vehicles)
        {
            var id = Enum.Parse<KrMachine.MachineID>(name);
            Vector3 place = Yard.Middle + new Vector3(62, 0.1f, 12);
            if (!KrMachineManager.Instance.GetMachine(id)) Spawn(id, place);
            Step();
            KrMachine machine = SitIn(id);
            if (last is { } seen)
                KrMachineManager.Instance.UnloadMachine(seen, MachineUnloadMode.Store, out _, KrMachine.UnloadTime.Instant);
            last = id;
            machine.SetObject(place, Turn.Euler(0, -90, 0), SetObjectParams.ResetStore, ResetObjectType.ResetDrive);
            KrCameraTarget? seat = KrCameraManager.GetCameraTargets(machine.currentMachineState).OfType<KrCameraTargetInterieur>()
                .FirstOrDefault();
            if (seat)
            {
                KrCameraManager.SetCameraTarget(seat, clearCurrentSelected: true);
                Pass(1.5f);
                Canvas[] canvases = [.. Scenes.FindAll<Canvas>()];
                foreach (Canvas canvas in canvases) canvas.Object.SetActive(false);
                PictureSettings.Apply(QualityOr(PictureLevel.High));
                Picture(name);
                foreach (Canvas canvas in canvases) canvas.Object.SetActive(true);
            }
        }
    }
}
