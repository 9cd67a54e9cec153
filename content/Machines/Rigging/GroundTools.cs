using Kr.Sound;
using static Kr.Sound.KrComponentSoundDataHodler;

namespace Kr.Content.Machines;

/// <summary>Gives machines what shapes the ground without carrying it: blades, drums and rippers.</summary>
internal static class GroundTools
{
    /// <summary>So near to each other that no texel slips between them, whichever way the machine goes.</summary>
    private const float Spacing = 0.13f;

    /// <summary>
    /// A blade whose edge reaches from side to side. It can be lifted and lowered on building sites only; elsewhere it rises by itself.
    /// </summary>
    /// <param name="turn">Lets it stand aslant, if there is such a part.</param>
    public static KrFlattenComponent AddBlade(this Rigging rig, KrMovementComponent lift, KrMovementComponent tilt,
        KrMovementComponent? turn = null)
    {
        KrFlattenComponent made = rig.AddEdge(lift);
        if (turn) turn.WorksOnSites(made);
        made.tiltComponent = tilt;
        made.holdsLevel = true;
        lift.WorksOnSites(made);
        tilt.WorksOnSites(made);
        return made;
    }

    /// <summary>A straight edge that levels the ground, such as that of a bucket. The model marks the "Edge" from end to end.</summary>
    public static KrFlattenComponent AddEdge(this Rigging rig, KrMovementComponent lift)
    {
        (SceneObject part, Mark edge) = rig.Place("Edge");
        KrFlattenComponent made = part.Add<KrFlattenComponent>(flatten =>
        {
            flatten.machineState = KrMachineState.Drive;
            flatten.componentOrder = 45;
            flatten.movementComponent = lift;
            flatten.points = Row(edge.Middle + new Vector3(0, KrFlattenComponent.PointHeight, 0), edge.Size.X / 2);
        });
        made.soundData.sounds.Add(Grinding(part));
        return made;
    }

    /// <summary>
    /// Teeth, of which the model marks the middle one's "RipperTip" on the arm. State 1 of the arm drives them into the ground.
    /// </summary>
    /// <param name="apart">Metres from one to the next.</param>
    public static void AddRipper(this Rigging rig, KrMovementComponent arm, int teeth = 1, float apart = 0)
    {
        Vector3 tip = rig.Place("RipperTip").Mark.Middle;
        KrRipComponent made = arm.Object.Add<KrRipComponent>(ripper =>
        {
            ripper.machineState = KrMachineState.Drive;
            ripper.componentOrder = 45;
            ripper.movementComponent = arm;
            ripper.ripPosition = tip;
            ripper.numberOfSpikes = teeth;
            ripper.offset = apart;
            ripper.workSpeedStateThreshold = 0.6f;
        });
        made.soundData.sounds.Add(Grinding(arm.Object));
        arm.WorksOnSites(made);
    }

    /// <summary>The part moves where its tool can work, and goes back to its rest pose elsewhere.</summary>
    private static void WorksOnSites(this KrMovementComponent part, Component tool)
    {
        part.movementBlocker = tool;
        part.onUnloadLocationInputOnly = true;
        part.autoInputRetractDirection = KrMovementComponent.AutoInputDirection.TargetState;
    }

    /// <summary>A drum that presses the ground flat. It turns; the tool stands still in its middle. The model marks what "Rolls".</summary>
    public static void AddRoller(this Rigging rig, uint uid)
    {
        (SceneObject drum, Mark rolls) = rig.Place("Rolls");
        float radius = rolls.Size.Y / 2, halfWidth = rolls.Size.X / 2;
        var holder = new SceneObject("Roller", drum.Parent);
        holder.Transform.LocalPosition = drum.Transform.LocalPosition;
        KrRollingComponent made = holder.Add<KrRollingComponent>(roller =>
        {
            roller.machineState = KrMachineState.Active;
            roller.componentOrder = 45;
            roller.componentUID = uid;
            roller.innerPoints = [.. Row(new(0, -radius, -0.12f), halfWidth), .. Row(new(0, -radius, 0), halfWidth),
                .. Row(new(0, -radius, 0.12f), halfWidth)];
            roller.dustParticles = AddDust(holder, radius, halfWidth);
        });
        KrMultisampledComponentSound drumming = AddLoop(holder, "drum", KrMachineState.Active, 0.7f);
        made.soundData.sounds.Add(WhileItWorks(drumming));
    }

    private static Vector3[] Row(Vector3 middle, float halfWidth)
    {
        int gaps = (int)MathF.Ceiling(2 * halfWidth / Spacing);
        return [.. Enumerable.Range(0, gaps + 1).Select(i => middle + new Vector3(halfWidth * (2f * i / gaps - 1), 0, 0))];
    }

    /// <summary>Heard the louder the faster the tool goes through the ground.</summary>
    private static ComponentSoundConfiguration Grinding(SceneObject tool)
    {
        const float MetresInAFrame = 1.7f / 60;
        KrMultisampledComponentSound dig = AddLoop(tool, "earth_dig", KrMachineState.Drive, 0.8f);
        return new()
        {
            output = OutputValue.Velocity,
            outputMultiplier = 1 / MetresInAFrame,
            limitOutput = OutputValue.Velocity,
            playSoundFrom = 1e-4f,
            playSoundTo = 10,
            sound = dig,
        };
    }

    internal static ComponentSoundConfiguration WhileItWorks(KrMultisampledComponentSound sound) =>
        new() { output = OutputValue.State, limitOutput = OutputValue.State, playSoundFrom = 0.03f, playSoundTo = 1, sound = sound };

    internal static KrMultisampledComponentSound AddLoop(SceneObject at, string clip, KrMachineState states, float volume) =>
        at.Add<KrMultisampledComponentSound>(sound =>
        {
            sound.machineState = states;
            sound.mainClip = Resources.Load<SoundClip>($"Sound/machines/{clip}");
            sound.loopMain = true;
            sound.fade = true;
            sound.fadeTime = 0.25f;
            sound.stopDelayAfterLossOfInput = 0.2f;
            sound.minVolume = 0.15f;
            sound.maxVolume = volume;
            sound.minPitch = 0.85f;
            sound.maxPitch = 1.1f;
        });

    internal static Particles AddDust(SceneObject holder, float radius, float halfWidth)
    {
        var low = new SceneObject("Dust", holder);
        low.Transform.SetLocalPose(new(0, 0.1f - radius, -radius * 0.6f), Turn.Euler(-55, 180, 0));
        return low.Add<Particles>(dust =>
        {
            dust.PlaysAtOnce = false;
            dust.Rate = 9;
            dust.StartSpeed = 0.5f;
            dust.Spread = 35;
            dust.Box = new(halfWidth * 2, 0.1f, 0.2f);
            dust.StartSize = 0.5f;
            dust.Growth = 3;
            dust.StartLife = 2.2f;
            dust.Drag = 0.8f;
            dust.StartColor = new(0.62f, 0.52f, 0.40f, 0.13f);
        });
    }
}
