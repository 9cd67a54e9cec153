/*
 * Gives the built body its movement and its cargo. Rig tips the bed, ties the tailgate and
 * scissors to that movement, lets both sides fold, and at last hands bed, sides, bulk load and
 * cargo area to one switcher. Parts are looked up by name, so Build has to come first.
 */
using Kr.Localization;

namespace Kr.Content.Machines;

// How the body tips, and turns into a flatbed whose sides fold down.
internal sealed partial record TippingBody
{
    private const float TippingAngle = 48;

    /// <summary>Degrees from upright until a side hangs below the floor.</summary>
    private const float Folded = 176;

    /// <param name="uid">The first of ten numbers for its parts.</param>
    /// <param name="volume">Cubic metres of loose material.</param>
    public void Rig(Rigging rig, uint uid, float volume, Int3 cells, KrMachineCategoryRank ranks)
    {
        rig.AddBody("Bed", KrLayer.M_Comp, 1.1f);
        // Tailgate, scissors and switcher all need this movement, so the bed comes before them.
        // Numbers count up from uid: with 40 for the bed, the load gets 41, the sides 42 and 43,
        // the area 44 and the switcher 45.
        KrMovementComponent bed = rig.Tips("Bed", uid, 0, TippingAngle, part =>
        {
            part.LiftAtRear();
            part.machineState = KrMachineState.Drive;
            part.maxSpeed = 0.2f;
        });
        KrBulkCargoComponent load = rig.Carries("Bed", uid + 1, volume);
        rig.HangTailgate(bed, TippingAngle);
        rig.JoinScissors(bed);
        KrMovementComponent[] sides = [AddSide(rig, "BedSideLeft", uid + 2), AddSide(rig, "BedSideRight", uid + 3)];
        KrCargoAreaMobile area = rig.AddCargoArea(uid + 4, cells, ranks);
        rig["Bed"].Add<KrSwitcherComponent>(switcher =>
        {
            switcher.machineState = KrMachineState.Active;
            switcher.componentOrder = 85;
            switcher.componentUID = uid + 5;
            switcher.visualizer = sides;
            switcher.blocker = bed;
            switcher.blockedByCargo = [bed];
            switcher.cargoComponent = area;
            switcher.bulkComponent = load;
            switcher.contextMenuText = KrText.switchBody;
        });
    }

    private static KrMovementComponent AddSide(Rigging rig, string name, uint uid)
    {
        rig.AddBody(name, KrLayer.M_CompIgnore, 0.05f);
        // At 90 degrees a side is level with the floor; at 176 it hangs 4 degrees short of
        // straight down.
        return rig.Folds(name, uid, Folded, part =>
        {
            part.MovesByItself();
            part.machineState = KrMachineState.Active;
            part.maxSpeed = 1.6f;
            part.speedIncrease = 2;
            part.ignoreRetractionState = true;
        });
    }
}
