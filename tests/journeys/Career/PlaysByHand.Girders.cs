/*
 * Delivers long pieces with a mobile crane, a tractor and a flatbed trailer. HaulTogether gathers
 * the machines at the works, loads the trailer, brings crane and train to the site and unloads
 * there. Take sends home what isn't in the set `together`, so a machine is added to it before the
 * next one is taken. The crane must be set up by Ready before it lifts, and packed up before it
 * travels.
 */
using System.Numerics;
using Kr;
using Kr.Engine;
using Kr.Localization;
using Kr.MachineSystem;
using Kr.Mission;
using static Kr.MachineSystem.KrMachine.MachineID;

namespace Journeys;

// Pieces that are too long for a truck: a mobile crane puts them onto a trailer at the seller's, and takes them off on the site.
public sealed partial class PlaysByHand
{
    /// <summary>Machines that work together, and aren't sent home while another is fetched.</summary>
    private static readonly HashSet<KrMachine.MachineID> together = [];

    /// <summary>
    /// The set is static and would outlive a failed haul; emptying it in any case lets later tasks
    /// send these machines home.
    /// </summary>
    private void Haul(KrConditionDeliverObjects task)
    {
        try
        {
            HaulTogether(task);
        }
        finally
        {
            together.Clear();
        }
    }

    private void HaulTogether(KrConditionDeliverObjects task)
    {
        // Single throws unless the task asks for exactly one kind of cargo.
        string cargo = task.cargoIDs.Single(), works = task.sourceLocationID;
        KrMachine crane = Take(BR_M60_MobileCrane);
        together.Add(BR_M60_MobileCrane);
        BringTo(works);
        Take(Spacer);
        together.Add(Spacer);
        BringTo(works);
        KrMachine tractor = TakeTrain();
        BringTo(works);
        // Coupled in TakeTrain, so it is there by now.
        KrMachine trailer = tractor.ConnectedPassiveMachine!;
        LookFromAbove("at the works");
        // Enter only changes the seat, while Take would also clear away other machines.
        Enter(crane.data.machineID);
        Load(crane, BedOf(trailer), PiecesOf(cargo));
        PackUp(crane);
        together.Remove(Spacer);
        BringTo(Mission!.location!);
        Enter(tractor.data.machineID);
        BringTo(Mission.location!);
        Enter(crane.data.machineID);
        Unload(crane, BedOf(trailer), task);
    }

    private static KrCargoAreaMobile BedOf(KrMachine trailer) => trailer.GetInChildren<KrCargoAreaMobile>()!;

    /// <summary>A tractor at home, and the trailer that it takes there.</summary>
    private KrMachine TakeTrain()
    {
        KrMachine tractor = Take(DROVIK_VX_Tractor);
        // "GravelPlantEVO3" becomes "HomebaseEVO3".
        string home = Plant.Replace("GravelPlant", "Homebase");
        BringTo(home);
        together.Add(DROVIK_VX_Tractor);
        together.Add(KR_SemiTrailer_Flatbed);
        Bring(KR_SemiTrailer_Flatbed, home);
        Couple(tractor, Fleet.GetMachine(KR_SemiTrailer_Flatbed)!);
        return tractor;
    }

    /// <summary>
    /// The boom unfolds only after the legs stand. Both Load and Unload start here, since the crane
    /// drives in between.
    /// </summary>
    private MobileCraneDriver Ready(KrMachine crane)
    {
        if (crane.currentMachineState != KrMachineState.Function1) SwitchTo(KrMachineState.Function1);
        Until(() => crane.isStabilized, "the crane stands on its legs", 40);
        Pass(1);
        var driver = new MobileCraneDriver(crane, Step) { Highest = 5 };
        driver.Unfold();
        return driver;
    }

    private void Load(KrMachine crane, KrCargoAreaMobile bed, KrCargoObject[] pieces)
    {
        const float Middle = -6, Beside = 0.7f;
        MobileCraneDriver driver = Ready(crane);
        for (int i = 0; i < pieces.Length; i++)
        {
            Check(driver.TakeUp(pieces[i]), "the hook takes it at the works");
            // Two side by side, then the next layer, in the trailer's own axes. The division is
            // whole: piece 3 lies at 0.7 to the right and 1.3 up.
            Vector3 place = bed.Transform.ToWorldPoint(new(i % 2 == 0 ? -Beside : Beside, i / 2 * 1.3f, Middle));
            Check(driver.SetDown(place, clear: 2.5f, bed.Transform.Euler.Y), "it stands on the trailer");
            Pass(1);
            // Standing on the bed isn't enough; the game must count the piece as loaded, after a
            // moment to settle.
            Check(pieces[i].IsLoaded, "the trailer carries it");
            See($"load {i}");
        }
        LookFromAbove("loaded");
    }

    /// <summary>Sets the pieces down beside the trailer.</summary>
    private void Unload(KrMachine crane, KrCargoAreaMobile bed, KrConditionDeliverObjects task)
    {
        const float First = -6.5f, Apart = 1.5f, Along = 16;
        MobileCraneDriver driver = Ready(crane);
        for (int i = 0; IsOn(task) && i < task.cargoAmounts[0]; i++)
        {
            // From the end of the list, passing over entries that no longer exist.
            Check(driver.TakeUp(bed.cargoObjects.Last(static piece => piece)!), "the hook takes it from the trailer");
            // A row towards the street: pieces 0, 1 and 2 lie at -6.5, -8 and -9.5.
            Check(driver.SetDown(OnSite(Along, First - i * Apart), clear: 3.5f, Inwards + 90), "it lies on the site");
            See($"unloaded {i}");
        }
        LookFromAbove("unloaded");
    }

    /// <summary>Has the boom laid down over the cab, and takes the legs in.</summary>
    private void PackUp(KrMachine crane)
    {
        const int MostTries = 3;
        KrMovementComponent[] parts = [.. crane.machineComponents.OfType<KrMovementComponent>()];
        for (int i = 0; i < MostTries && !IsFolded(); i++)
        {
            // Chosen again if the boom isn't folded after 60 seconds.
            ChooseByKeys(KrText.foldCrane);
            for (double end = Clock.Now + 60; !IsFolded() && Clock.Now < end;) Step();
            Pass(1);
        }
        SwitchTo(KrMachineState.Drive);
        Until(() => !crane.StabilizersMoving, "the legs are in", 30);

        // Folded means that all moving parts allow the change to Drive, which follows the loop.
        bool IsFolded() => Array.TrueForAll(parts, static part => part.CanSwitchMode(KrMachineState.Drive));
    }
}
