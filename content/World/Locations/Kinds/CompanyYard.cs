using Kr.Content.Machines;
using Kr.Content.World.TestTrack;

namespace Kr.Content.World;

/// <summary>A yard of the company, 100 by 70 m. Workshop and fuel station are built when they have been bought.</summary>
public abstract class CompanyYard : Place
{
    public override KrLocationType Type => KrLocationType.Homebase;

    public override Plot House => new(-44.5f, 3, -31.5f, 15);

    public override Plot? Goods => new(-4, 48.5f, 28, 56);

    public override KrMachine.MachineID LentMachine => KrMachine.MachineID.KR_SUV;

    public override Film Film => new(
        [new(-64, 34, -34), new(-12, 20, -44), new(40, 12, -18), new(30, 7, -6)],
        [new(0, 2, 30), new(-8, 3, 34), new(-30, 4, 26)]);

    public override Soundscape Sounds =>
        new("Sound/places/workshop", ["Sound/places/hammer", "Sound/places/grinder", "Sound/places/radio_call"], 0.35f);

    /// <summary>The company's name beside the gate; the racks beside the workshop, open to the court.</summary>
    internal override void Equip(SceneObject street)
    {
        Signs.NameCompany(street, new(-21.5f, 0, -1.4f), yaw: 180);
        FrontTools.PutRack(street, new(-30, 0, 36), yaw: -90);
        ArmTools.PutRacks(street, new(-30, 0, 27.5f), yaw: -90);
    }

    protected override void Dress(Dresser d) => d.Fence().Stands(-4, 28).Stands(21, 28).Put("Workshop", -33, 59).Put("FuelStation", 32, 13)
        .Put(Stock.Cottages[2], -38, 9).Put("Shelter", 2, 65).Row(Stock.Cars, 4, (-30, 3.5f), (2.8f, 0), 90)
        .Row(["Flag"], 3, (20, 1), (2.5f, 0))
        .Put("SandHeap", 21, 63, 0, 0.6f).Put("GravelHeap", 32, 63, 0, 0.65f).Row(Stock.Containers, 2, (44, 62), (3, 0), 90)
        .Row(Stock.Goods, 6, (47, 26), (0, 4.6f), 90).Put("Cabin", -12, 54, 90).Row(["Mast"], 3, (-16, 69), (30, 0))
        .Row(["Mast"], 2, (-17.5f, 27), (52, 0), 180).Row(["Mast"], 2, (-17.5f, 47), (52, 0), 180)
        .Row(["Mast"], 2, (-10.5f, 0.2f), (21, 0), 180);
}
