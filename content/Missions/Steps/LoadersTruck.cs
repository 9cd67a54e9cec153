using Kr.Localization;
using Kr.Mission;

namespace Kr.Content.Missions;

/// <summary>The truck into which the player's loader tips, as hints ask about it: how he gets to its side, and away from there.</summary>
internal sealed class LoadersTruck(PlayersLoader loader)
{
    /// <summary>Metres from the middle of its bed at which the bucket is raised, and from where a loader comes to it.</summary>
    private const float RAISES = 10, BEFORE = 16;

    /// <summary>Metres ahead on the line to its side to which he steers.</summary>
    private const float LEAD = 5;

    /// <summary>Metres from a small loader's place to its nose. For a longer one, the truck counts as nearer.</summary>
    private const float USUAL = 3.5f;

    /// <summary>Metres aside for each one off its side from which he comes straight to the bed: the bucket empties aslant, too.</summary>
    private const float STRAIGHT = 0.5f;

    private readonly Latch isComing = new(), isLeaving = new(), isStraight = new();

    /// <summary>He also carries a small load there.</summary>
    private readonly Spill spill = new(goodPart: 0.15f);

    private KrBulkCargoComponent? bed;

    /// <summary>The loader's place as seen from the bed: metres off its side, and along it.</summary>
    private float far, along;

    /// <summary>Radians by which the loader looks away from the truck, to the side on which it is.</summary>
    private float angle;

    /// <summary>From the bed's middle towards the loader.</summary>
    private Vector3 side;

    private Vector3 Middle => bed!.Middle;

    /// <summary>Looks again where it stands, and where the loader stands before it.</summary>
    /// <returns>Whether there is one.</returns>
    public bool Look(KrMachine.MachineID id)
    {
        KrMachine? truck = id == KrMachine.MachineID.Undefined ? null : KrMachineManager.Instance.GetMachine(id);
        bed = truck ? truck.GetInChildren<KrBulkCargoComponent>() : null;
        if (!bed) return false;
        Vector3 way = When.Player - Middle;
        side = MathF.Sign(Vector3.Dot(way, bed.Transform.Right)) * bed.Transform.Right;
        Vector3 right = Vector3.Cross(side, Vector3.UnitY);
        far = Vector3.Dot(way, side);
        along = Vector3.Dot(way, right);
        angle = MathF.Atan2(Vector3.Dot(loader.Ahead, right), -Vector3.Dot(loader.Ahead, side));
        return true;
    }

    /// <summary>From where the load falls.</summary>
    private Vector3 Mouth => loader.Bucket.MouthWhenTipped;

    /// <summary>As it is carried: who tips as soon as the load would fall into the truck hooks the bucket onto its side.</summary>
    private Vector3 CarriedMouth => loader.Bucket.Transform.ToWorldPoint(loader.Bucket.indicatorRayOffset);

    public bool IsBelowBucket => When.IsOver(bed!, CarriedMouth) || WillBeBelow;

    private bool WillBeBelow => When.IsOver(bed!, loader.AtRest(CarriedMouth));

    /// <summary>Told for a while when a load has missed it.</summary>
    public KrText? Miss => spill.Look(loader.Bucket, When.IsOver(bed!, Mouth), Spill.IsBeside(bed!, Mouth) ? KrText.Loader_missed : null);

    /// <summary>Away from its side. Nobody is sent for the next load who hasn't brought one.</summary>
    public KrText Leave => bed!.InUse ? KrText.Loader_backOff : KrText.Loader_turn;

    /// <summary>Metres from the middle of the bed to where the loader will stop.</summary>
    private float Distance => Vector3.Dot(loader.AtRest(When.Player) - Middle, side) - MathF.Max(0, loader.Length - USUAL);

    /// <summary>The loader looks at its side from so near that it has no room to turn to the heap.</summary>
    public bool IsToLeave()
    {
        const float Near = 7, Away = 11, Beside = 7, Aslant = 0.8f; // metres and radians
        bool isBefore = MathF.Abs(along) < Beside && MathF.Abs(angle) < Aslant;
        return isLeaving.Holds(isBefore && Distance < Near, isBefore && Distance < Away);
    }

    /// <summary>
    /// He comes to its side with the bucket up, and the arrow stands there. From far aslant, the bucket wouldn't reach over: then he is
    /// first led to the line before it. For as long as he wouldn't come there, he backs up or drives on, whichever is shorter and free.
    /// </summary>
    public Word ComeTo()
    {
        const int Longest = 16; // metres
        float aslant = MathF.Abs(along) / MathF.Max(far, 1);
        float before = isStraight.Holds(aslant < STRAIGHT, aslant < 1.4f * STRAIGHT) ? 0 : MathF.Max(far - LEAD, 0);
        if (isComing.Holds(Comes(loader.EasyBend, 1), Comes(loader.TightBend, 1.4f)))
            return Distance < RAISES && !loader.IsUp
                ? Above(KrText.Loader_raise) : loader.Steer(Middle + before * side, KrText.Loader_toTruck);
        for (int metres = 1; metres <= Longest; metres++)
        {
            if (loader.HasRoom(-metres) && Comes(loader.EasyBend, 1, metres)) return KrText.Loader_turn;
            if (loader.HasRoom(metres) && Comes(loader.EasyBend, 1, -metres))
                return Word.To(When.Player + (metres + LEAD) * loader.Ahead, KrText.Loader_toTruck);
        }
        return loader.GoTo(Middle + BEFORE * side, KrText.Loader_toTruck);
    }

    /// <summary>Whether somebody gets there who steers as he is led.</summary>
    /// <param name="bend">Metres: the radius of the tightest bend.</param>
    /// <param name="ease">How far he may miss it.</param>
    /// <param name="back">Metres by which he backs up before, or drives on below 0.</param>
    private bool Comes(float bend, float ease, float back = 0)
    {
        const float There = 5, Beside = 1, Aslant = 0.55f; // metres and radians
        const int Longest = 40;
        float ahead = far + back * MathF.Cos(angle), aside = along - back * MathF.Sin(angle), turned = angle;
        for (int metres = 0; metres < Longest && ahead > There; metres++)
        {
            float lead = MathF.Abs(aside) < STRAIGHT * ahead ? ahead : LEAD;
            float turn = MathF.IEEERemainder(MathF.Atan2(-aside, lead) - turned, MathF.Tau);
            turned += Math.Clamp(turn, -1 / bend, 1 / bend);
            ahead -= MathF.Cos(turned);
            aside += MathF.Sin(turned);
        }
        float missed = aside + ahead * MathF.Tan(turned);
        return ahead <= There && MathF.Abs(missed) < ease * Beside && MathF.Abs(turned) < ease * Aslant;
    }

    /// <summary>The bucket is over it, or will be. Tipped, it would hook onto the truck's side.</summary>
    public Word TipInto()
    {
        if (loader.HasLoad && !loader.IsHeld)
        {
            if (!loader.IsUp) return Above(KrText.Loader_raise);
            if (loader.IsRolling) return KrText.Loader_stop;
            return When.IsOver(bed!, CarriedMouth) && WillBeBelow ? Above(KrText.Loader_tip) : Above(KrText.Loader_toTruck);
        }
        if (loader.IsTipped) return PlayersLoader.TurnUp;
        return loader.HasLoad ? KrText.Hint_backUp : Leave;
    }

    /// <summary>The sign stands right over the raised bucket, until that is empty.</summary>
    private Word Above(KrText text)
    {
        const float BelowSign = 2; // metres: a sign hangs high over its goal
        return Word.To(Middle - BelowSign * Vector3.UnitY, text) with { IsThere = true };
    }
}
