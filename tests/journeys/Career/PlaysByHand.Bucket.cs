using System.Numerics;
using Kr;
using Kr.Engine;
using Kr.Localization;
using Kr.MachineSystem;
using Kr.Mission;
using Kr.UI;
using static Kr.MachineSystem.KrMachine.MachineID;

namespace Journeys;

// Work with a tower crane: a mixer fills the bucket on the ground, and the crane pours it high up.
public sealed partial class PlaysByHand
{
    private const string Bucket = "ConcreteBucket01";

    /// <summary>Metres of the smaller of the tower cranes.</summary>
    private const int HighestOfASmallTower = 32;

    /// <summary>Where the mixer and the crane meet on the site.</summary>
    private static readonly Vector2 handover = new(3, -5);

    private static bool HasTowerCrane => Mission!.hasCraneArea && Mission.craneArea.Occupied;

    private static bool HasPad => Mission!.hasCraneArea && Mission.craneArea.CraneAreaInitialized;

    private static bool HasBucket => HasPad
        && KrCargoManager.Instance.GetCargosById(Bucket, excludeMissionObjects: false).Count > 0;

    /// <summary>Sets one up on its pad, out of the menu that the pad has, unless one stands there.</summary>
    private TowerCraneDriver TakeTheTowerCrane()
    {
        KrCraneArea pad = Mission!.craneArea;
        KrMachine.MachineID kind = pad.workingHeight > HighestOfASmallTower ? BR_S150_TowerCrane : BR_S81_TowerCrane;
        if (!pad.Occupied && Fleet.GetMachineData(kind).machineExistence == KrMachineExistence.None)
            Fetch(kind); // the dealer sets it up on the pad
        if (!pad.Occupied)
        {
            Take(DROVIK_VS_D31_DumperCrane);
            GoOnto(0, 1 - Deep);
            Tap(KeyCode.T);
            Until(KrUIWindowController.IsContextMenuOpen, "the pad's menu is open", 4);
            Pass(0.8f);
            ChooseTopEntry();
            Until(KrUIWindowController.IsQuickSelectionActive, "the cranes are offered", 4);
            Pass(0.5f);
            See("cranes");
            string name = Fleet.GetMachineData(kind).GetTechnicalName();
            ChooseRow(row => row.labelName.Content.Contains(name), name); // beside it stands what the crane can lift
            Until(() => pad.Occupied, "the crane stands on its pad", 10);
            Pass(1);
        }
        KrMachine crane = Enter(pad.CurrentMachine!.machineID);
        See("tower crane");
        return new TowerCraneDriver(crane, Step);
    }

    private void PourByBucket(KrConditionConcrete task)
    {
        const int MostBuckets = 8;
        PutDownTheBucket(TakeTheTowerCrane());
        Vector3 ring = task.Forms[0].Object.Get<MeshRenderer>()!.WorldBounds.Center;
        KrMachine mixer = Take(DROVIK_VS_C90_ConcreteMixer);
        for (int i = 0; IsOn(task); i++)
        {
            Check(i < MostBuckets, $"{MostBuckets} buckets are enough, not for {task.Forms[0].State:0.00} of the ring");
            Enter(mixer.data.machineID);
            FillTheBucket();
            TowerCraneDriver crane = TakeTheTowerCrane();
            KrCargoObject bucket = PiecesOf(Bucket)[0];
            Check(crane.TakeUp(bucket), "the hook takes the bucket");
            PourOut(crane, bucket, task, ring, i);
            Console.WriteLine($"bucket {i + 1}: form {(IsOn(task) ? task.Forms[0].State : 1):0.00}, {Clock.Now:0} s");
            if (IsOn(task)) PutDownTheBucket(crane);
        }
    }

    /// <summary>The mixer backs up until its chute ends over the bucket, and makes room for the hook afterwards.</summary>
    private void FillTheBucket()
    {
        const float Room = 4, Most = 2;
        if (Machine.concreteGatherer!.CurrentFillAmount < Most)
        {
            FetchConcrete();
            TurnIn(handover.X, 180);
        }
        KrCargoObject bucket = PiecesOf(Bucket)[0];
        KrConcreteGathererComponent holder = bucket.ConcreteGathererComponent!;
        float heading = Inwards + 180;
        Vector3 place = bucket.Transform.Position, outwards = -Mission!.Transform.Forward;
        var driver = new MixerDriver(Machine, Step);
        driver.BackUpTo(place + 2 * Room * outwards, heading, seconds: 60);
        Check(driver.BackUpTo(place, heading), "the mixer stands before the bucket");
        driver.SwingOver(place);
        See("chute over the bucket");
        ChooseByKeys(KrText.toggleConcretePouring);
        Until(() => holder.FillState > 0.99f, "the bucket is full", 40);
        if (Machine.concretePouringComponents[0].IsPouring) ChooseByKeys(KrText.toggleConcretePouring);
        driver.BackUpTo(place + Room * outwards, heading);
    }

    /// <summary>Opens the bucket over another part of the form each time.</summary>
    private void PourOut(TowerCraneDriver crane, KrCargoObject bucket, KrConditionConcrete task, Vector3 ring, int round)
    {
        const float Clear = 5, Next = 2.4f;
        const int MostPlaces = 4;
        KrConcreteGathererComponent holder = bucket.ConcreteGathererComponent!;
        crane.Hoist(ring.Y + Clear + 2);
        crane.GoOver(AsideOf(ring, round * Next));
        crane.Hoist(ring.Y + Clear);
        Pass(2);
        See($"bucket {round + 1}");
        ChooseByKeys(KrText.toggleConcretePouring);
        for (int i = 1; !RunsEmpty(task, holder); i++)
        {
            Check(i < MostPlaces, $"the bucket runs empty, not only to {holder.FillState:0.00}");
            crane.GoOver(AsideOf(ring, (round + i) * Next)); // the form is full below it
        }
        Pass(2);
        if (IsOn(task) && bucket.ConcretePouringComponent!.IsPouring) ChooseByKeys(KrText.toggleConcretePouring);
    }

    /// <summary>A place over the form, in a direction from its middle.</summary>
    private static Vector3 AsideOf(Vector3 ring, float direction)
    {
        const float Aside = 1.1f;
        var (sin, cos) = MathF.SinCos(direction);
        return ring + new Vector3(sin, 0, cos) * Aside;
    }

    /// <summary>Waits as long as concrete runs out. Gives whether the bucket is empty, or the form done.</summary>
    private bool RunsEmpty(KrConditionConcrete task, KrConcreteGathererComponent holder)
    {
        const float Patience = 5;
        float last = holder.FillState;
        for (double moved = Clock.UnscaledNow; IsOn(task) && holder.FillState > 0 && Clock.UnscaledNow < moved + Patience; Step())
        {
            if (holder.FillState >= last) continue;
            last = holder.FillState;
            moved = Clock.UnscaledNow;
        }
        return !IsOn(task) || holder.FillState <= 0;
    }

    /// <summary>Back to where the mixer fills it, without coming down before.</summary>
    private void PutDownTheBucket(TowerCraneDriver crane)
    {
        if (!crane.IsLoaded) return;
        float high = PiecesOf(Bucket)[0].Transform.Position.Y - Mission!.Transform.Position.Y;
        Check(crane.SetDown(OnSite(handover.X, handover.Y), high), "the bucket stands on the ground");
    }

    private void LiftWithTheTowerCrane()
    {
        TowerCraneDriver crane = TakeTheTowerCrane();
        if (HasBucket) PutDownTheBucket(crane);
        const float Clear = 2, TopOfTheTree = 10;
        SetPieces(crane, id == OverATree ? TopOfTheTree : Clear);
    }
}
