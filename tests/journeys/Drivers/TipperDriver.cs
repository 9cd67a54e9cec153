using System.Numerics;
using Kr;
using Kr.Engine;
using Kr.MachineSystem;
using Kr.UI;

namespace Journeys;

/// <summary>Fills a tipper under a chute and empties it where it is wanted, by the keyboard.</summary>
public sealed class TipperDriver(KrMachine machine, Action step) : YardDriver(machine, step)
{
    /// <summary>Metres from the end of the bed to where its load comes down.</summary>
    private const float Throw = 0.7f;

    private readonly KrBulkCargoComponent bed = machine.GetInChildren<KrBulkCargoComponent>()!;

    public float FillState => bed.FillState;

    private Vector3 OnMachine(Vector3 inBed) =>
        Machine.MainTransform!.ToLocalPoint(bed.Transform.ToWorldPoint(inBed)) with { Y = 0 };

    /// <summary>Stops with the middle of the bed below a mouth, and takes a share of what the bed holds.</summary>
    public bool Fill(Vector3 mouth, float heading, float share = 0.95f)
    {
        if (!Go(mouth, heading, OnMachine((bed.minBounds + bed.maxBounds) / 2), speed: 6, seconds: 60)) return false;
        Rest(1);
        Tap(KeyCode.Space);
        for (int i = 0; i < 3600 && bed.FillState < share; i++) Step();
        Tap(KeyCode.Space);
        return bed.FillState >= share;
    }

    /// <summary>Backs the end of the bed up to a place and raises it until all has slid out.</summary>
    public bool Tip(Vector3 place, float heading)
    {
        Vector3 end = OnMachine(new(0, 0, bed.minBounds.Z)) - new Vector3(0, 0, Throw);
        if (!Go(place, heading, end, speed: 6, seconds: 60)) return false;
        return Empty();
    }

    /// <summary>Raises the bed until all has slid out, and drives on a little whenever the heap has grown up to the tailgate.</summary>
    public bool Empty()
    {
        const float Noticeable = 0.01f, Rising = 10, Patience = 2.5f, Seconds = 150;
        float full = bed.FillState, last = full;
        double moved = Clock.UnscaledNow, end = moved + Seconds;
        Hold(KeyCode.UpArrow, true);
        for (int i = 0; i < 30 || bed.FillState > 0.02f && Clock.UnscaledNow < end; i++, Step())
        {
            bool isSliding = bed.FillState < last - Noticeable;
            if (!isSliding && Clock.UnscaledNow < moved + (last < full ? Patience : Rising)) continue;
            if (!isSliding) GoOn();
            last = bed.FillState;
            moved = Clock.UnscaledNow;
        }
        Hold(KeyCode.UpArrow, false);
        Lower();
        return bed.FillState < 0.1f;
    }

    /// <summary>Lets the bed down, and begins again after a flight over the finished work. A window wants an answer first.</summary>
    public void Lower()
    {
        const int MostTries = 10;
        for (int i = 0; i < MostTries && !bed.locked && !KrUIManager.ActiveWindow; i++)
        {
            Hold(KeyCode.DownArrow, true);
            Rest(7);
            Hold(KeyCode.DownArrow, false);
        }
    }

    private void GoOn()
    {
        const float Little = 0.6f;
        Vector3 from = Machine.GetPosition();
        Hold(KeyCode.W, true);
        for (int i = 0; i < 240 && Vector3.Distance(from, Machine.GetPosition()) < Little; i++) Step();
        Stop();
    }
}
