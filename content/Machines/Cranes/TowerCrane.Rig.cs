using Kr.Engine;
using Kr.MachineSystem;

namespace Kr.Content.Machines;

// How tower cranes turn, run out their trolley and lift. Masses and forces are those of one of 14 tonnes.
internal abstract partial class TowerCrane
{
    private const float UsualTonnes = 14;

    public override KrMachine.MachineClass Class => KrMachine.MachineClass.Crane;

    public override KrMachineType Type => KrMachineType.Stationary;

    public override Bounds Footprint => OnGround(2.25, -2.25, 23, 2.25, Design.Size);

    internal override SceneObject BuildTemplate()
    {
        var rig = new Rigging(this, Design.Size, UsualTonnes);
        rig.AddBody("Foot", KrLayer.M_Body, 6);
        rig.AddBody("Tower", KrLayer.M_CompIgnore, 8);
        rig.Swings("Tower", 10, part =>
        {
            part.Swing();
            (part.maxSpeed, part.speedIncrease, part.speedDecrease) = (0.12f, 0.05f, 0.12f);
        });
        return rig.Finish<KrStationary>(KrMachineDriveType.Stationary, rig["Foot"]);
    }
}
