namespace Kr.Content.Machines;

// How flat trailers are towed, and stand on their legs without a tractor. Masses and forces are those of one of 6 tonnes.
internal abstract partial class DeckTrailer
{
    private const float UsualTonnes = 6;

    /// <summary>From the road to the ground, and a little further.</summary>
    private const float LegWay = 0.47f;

    public override KrMachine.MachineClass Class => KrMachine.MachineClass.Flatbed;

    public override KrMachineType Type => KrMachineType.Trailer;

    public override Int3 GoodsBed => new(2, 3, 10);

    internal override SceneObject BuildTemplate()
    {
        const KrMachineCategoryRank Ranks = KrMachineCategoryRank.Rank1 | KrMachineCategoryRank.Rank2 | KrMachineCategoryRank.Rank3;
        var rig = new Rigging(this, 1, UsualTonnes);
        SceneObject chassis = rig["Chassis"];
        rig.AddBody("Chassis", KrLayer.M_Body, 5.8f);
        KrMovementComponent[] legs = [rig.AddLeg(("LegLeft", LegWay, 0.1f), 10), rig.AddLeg(("LegRight", LegWay, 0.1f), 11)];
        Outriggers.StandTogether(legs);
        foreach (KrMovementComponent leg in legs)
        {
            leg.setInitialState = true;
            leg.initialState = 0.93f;
        }
        chassis.AddTowedWheels([.. axles.Select((_, i) => rig.AddAxle($"Wheel*{i + 1}", 28, antiRoll: 400))]);
        rig.AddBareKingpin(chassis);
        rig.AddCargoArea(20, GoodsBed, Ranks);
        return rig.Finish<KrTrailer>(KrMachineDriveType.Wheel, chassis, machine => machine.hasStabilizer = true);
    }
}
