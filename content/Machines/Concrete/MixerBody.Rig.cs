using Kr.UI;

namespace Kr.Content.Machines;

// How the drum turns and is emptied over its chute.
internal sealed partial record MixerBody
{
    /// <summary>The machine's menu offers to fill the drum that it finds.</summary>
    private const int BeforeMenu = 22;

    private const float MixingSpeed = 22, PouringSpeed = -45, SlidingSpeed = 2.2f;

    /// <summary>The lip of the chute holds the concrete back, so that it falls into the ring below and not beyond.</summary>
    private const float FallingSpeed = 0.3f;

    /// <param name="uid">The first of ten numbers for its parts.</param>
    /// <param name="volume">Cubic metres.</param>
    public void Rig(Rigging rig, uint uid, float volume)
    {
        KrConcreteGathererComponent holder = AddHolder(rig, uid, volume);
        AddChute(rig, uid + 1);
        var slide = new SceneObject("Sliding", AddEnd(rig, "ChuteTop").Object);
        holder.AddConcreteOutlet(new SceneObject("Outlet", rig["Chute"]), uid + 2, FallingSpeed, (float)Trough, outlet =>
        {
            AddDrum(rig, holder, outlet);
            outlet.defaultParticleStartPoint = AddEnd(rig, "ChuteShort");
            outlet.extensionParticleStartPoint = AddEnd(rig, "ChuteLong");
            outlet.chuteExtensionParticles = [Outlets.AddSlidingConcrete(slide, SlidingSpeed, (float)Trough)];
            outlet.chuteExtensionParticleDefaultLifeTime = [(float)FixedChute / SlidingSpeed];
            outlet.chuteExtensionParticleExtendedLifeTime = [(float)Reach / SlidingSpeed];
            outlet.visualStateExtension = new()
            {
                extensionGos = [rig["ChuteFolded"], rig["ChuteOut"]],
                visibleAtStateOne = [false, true],
            };
        });
    }

    /// <summary>A plant's chute fills the drum through its hopper.</summary>
    public static KrConcreteGathererComponent AddHolder(Rigging rig, uint uid, float volume)
    {
        SceneObject hopper = rig.AddAt("HopperMouth");
        hopper.Add<BoxCollider>(static box =>
        {
            box.Center = new(0, -0.15f, 0);
            box.Size = new(0.9f, 0.3f, 0.9f);
        });
        return hopper.Add<KrConcreteGathererComponent>(holder =>
        {
            holder.machineState = KrMachineState.Active;
            holder.componentOrder = BeforeMenu;
            holder.componentUID = uid;
            holder.maxFillAmount = volume;
        });
    }

    /// <summary>The driver raises the flap over the pump's trough, and lays it down again, by his menu.</summary>
    public static void AddFlap(Rigging rig, uint uid, KrConcreteGathererComponent drum)
    {
        const float Raised = 98;
        rig.AddBody("PumpFlap", KrLayer.M_CompIgnore, 0.02f).InertiaTensor = new Vector3(0.05f);
        SceneObject flap = rig["PumpFlap"];
        ConfigurableJoint hinge = flap.Add<ConfigurableJoint>(joint =>
        {
            joint.ConnectedBody = rig["Chassis"].Get<Body>();
            joint.Axis = -Vector3.UnitX;
        });
        drum.cover = flap.Add<KrHingeSwingComponent>(swings =>
        {
            swings.machineState = KrMachineState.Active;
            swings.componentOrder = drum.componentOrder + 1;
            swings.componentUID = uid;
            swings.confJoint = hinge;
            swings.targetRotation1 = Turn.Euler(-Raised, 0, 0);
            swings.useLimits = true;
            swings.highLimit = Raised;
            swings.snapSpring = 2;
            swings.snapMaxForce = 5;
        });
    }

    public static void AddDrum(Rigging rig, KrConcreteGathererComponent holder, KrConcretePouringComponent outlet)
    {
        outlet.drumMixingSpeed = MixingSpeed;
        outlet.drumPouringSpeed = PouringSpeed;
        outlet.mixerDrum = rig["Drum"].Add<KrRotaryComponent>(turns =>
        {
            turns.machineState = KrMachineState.Active;
            turns.componentOrder = holder.componentOrder + 2;
        });
        outlet.mixerDrum.AddDrum(-PouringSpeed);
    }

    private static void AddChute(Rigging rig, uint uid)
    {
        rig.AddBody("Chute", KrLayer.M_CompIgnore, 0.1f);
        rig.Swings("Chute", uid, part =>
        {
            part.Bucket();
            part.iconType = KrUIVirtualInput.IconType.Swing_Left_Right;
            part.flipInput = true;
            part.machineState = KrMachineState.Drive;
            part.maxSpeed = 0.5f;
            part.ignoreRetractionState = true;
        }, left: 2 * (float)FurthestAside);
    }

    /// <summary>A place on the chute that looks down along it.</summary>
    private static Transform AddEnd(Rigging rig, string name)
    {
        Transform end = rig.AddAt(name).Transform;
        end.LocalRotation = Turn.Look(rig.Place(name).Mark.Towards);
        return end;
    }
}
