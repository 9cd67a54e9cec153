using System.Numerics;
using Kr;
using Kr.Content.World.TestTrack;
using Kr.Engine;
using Kr.Localization;
using Kr.MachineSystem;
using Kr.Persistence;
using Kr.UI;

namespace Journeys;

/// <summary>A journey with cargo in the real game, on the court of the test track.</summary>
public abstract class CargoJourney : Journey
{
    /// <summary>Seconds in which a piece that was put down comes to rest.</summary>
    private const float Settles = 1.2f;

    protected static Vector3 On(float x, float z, float y = 0.03f) => Yard.Middle + new Vector3(x, y, z);

    /// <summary>Puts a new machine on the court and the player into it.</summary>
    protected KrMachine Take(KrMachine.MachineID id, Vector3 at, float heading = 0)
    {
        if (!KrMachineManager.Instance.GetMachine(id)) Spawn(id, at, heading);
        return SitIn(id);
    }

    protected KrCargoObject Place(string id, Vector3 at, float heading = 0)
    {
        string uid = KrCargoManager.Instance.InstantiateCargoObject(id, at, Turn.Euler(0, heading, 0));
        Pass(Settles);
        return Find(uid);
    }

    protected static KrCargoObject Find(string uid)
    {
        KrCargoObject? cargo = KrCargoManager.Instance.GetCargoByUID(uid)?.obj;
        Check(cargo, $"cargo {uid} stands in the world");
        return cargo!;
    }

    /// <summary>Leaves the game and comes back to the machine that was driven.</summary>
    protected void SaveAndLoad()
    {
        KrMachine.MachineID driven = KrMachineManager.CurrentMachineID;
        KrAdministration.Instance.InitRestartGame(saveProfile: true);
        Until(() => !KrAdministration.GameStarted, "the game is left");
        TakeTheSeat();
        Pass(1);
        if (KrMachineManager.CurrentMachineID != driven) SitIn(driven);
    }

    /// <summary>Opens the menu of the driven machine with the mouse and chooses an entry.</summary>
    /// <param name="ahead">Metres ahead of the machine's middle at which it is clicked, where cargo hides that.</param>
    protected void Choose(KrText entry, float ahead = 0)
    {
        KrMachine machine = KrMachineManager.CurrentMachine!;
        Vector2 last = default;
        double moved = Played;
        Until(() =>
        {
            Vector2 before = last;
            last = PlaceOnScreen(machine, ahead);
            if (Vector2.Distance(before, last) > Still) moved = Played;
            return Played > moved + Rest;
        }, "the view rests, so that the machine stays under the mouse", 12);
        PointAt(last);
        Press(KeyCode.MouseLeft);
        Until(KrUIWindowController.IsContextMenuOpen, "the machine's menu is open", 4);
        Pass(0.3f);
        string name = entry.Translate();
        KrUIContextMenu.KrUIContextMenuItem? item = machine.ContextMenu!.ContextItems.FirstOrDefault(item => item.ToolTip == name);
        Check(item is not null,
            $"the menu has \"{name}\", not only {string.Join(", ", machine.ContextMenu.ContextItems.Select(item => item.ToolTip))}");
        var (sin, cos) = MathF.SinCos(item!.itemIndex * MathF.PI / 4);
        PointAt(Mouse.Position + new Vector2(sin, cos) * MenuRadius);
        Pass(0.3f);
        Release(KeyCode.MouseLeft);
        Pass(0.3f);
    }

    /// <summary>
    /// Pixels by which a resting view moves from step to step at most, and seconds for which it has to: after backing up it waits before it
    /// looks ahead again.
    /// </summary>
    private const float Still = 0.1f, Rest = 1;

    private static Vector2 PlaceOnScreen(KrMachine machine, float ahead)
    {
        Vector3 clicked = machine.MainTransform!.ToWorldPoint(new Vector3(0, 0, ahead)) + new Vector3(0, 1.5f, 0);
        Vector3 seen = KrCameraManager.CurrentCamera!.WorldToView(clicked);
        return new Vector2(seen.X, seen.Y) * Display.Size;
    }

    /// <summary>Pixels from the middle of the menu to its entries.</summary>
    private const float MenuRadius = 108;

    /// <summary>Metres between two places on the ground.</summary>
    protected static float Apart(Vector3 a, Vector3 b) => new Vector2(a.X - b.X, a.Z - b.Z).Length();
}
