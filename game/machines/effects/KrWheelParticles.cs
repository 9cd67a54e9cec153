using Kr.VisualFx;

namespace Kr.MachineSystem;

/// <summary>What one wheel, or one end of a track, throws up: earth that sticks to it, and dust.</summary>
public sealed class KrWheelParticles : KrBehaviour
{
    private const float MostMud = 12, MostDust = 10, LeastRate = 0.1f;

    /// <summary>Radians a second at which the wheel throws most.</summary>
    public float maxAngularVelocity = 10;

    /// <summary>Speed of what is thrown, in metres a second.</summary>
    public float minForce, maxForce = 2;

    /// <summary>Degrees by which the wheel's turning tilts the jet, up from the level.</summary>
    public float maxAngle = 60;

    private readonly Effect mud = new(ParticleType.WheelMud), dust = new(ParticleType.WheelDust);

    /// <summary>A borrowed effect. Its systems keep their shares of the rate.</summary>
    private sealed class Effect(ParticleType type)
    {
        private SceneObject? borrowed;
        private Particles[] systems = [];
        private float[] shares = [];

        public void Take(Transform place)
        {
            if (borrowed) return;
            SceneObject? effect = KrParticlePool.Borrow(type);
            if (!effect) return;
            borrowed = effect;
            effect.Transform.SetParent(place, keepWorld: false);
            effect.Transform.SetLocalPose(Vector3.Zero, Quaternion.Identity);
            systems = [.. effect.GetAllInChildren<Particles>(includeInactive: true)];
            shares = [.. systems.Select(static system => system.Rate)];
            foreach (Particles system in systems)
            {
                system.Emits = false;
                system.Play();
            }
        }

        public void GiveBack()
        {
            for (int i = 0; i < systems.Length; i++) systems[i].Rate = shares[i];
            KrParticlePool.GiveBack(type, borrowed);
            borrowed = null;
            systems = [];
        }

        public void Throw(float rate, float speed)
        {
            for (int i = 0; i < systems.Length; i++)
            {
                Particles system = systems[i];
                system.Emits = rate >= LeastRate;
                if (system.Emits)
                {
                    system.Rate = rate * shares[i];
                    system.StartSpeed = speed;
                }
            }
        }
    }

    /// <summary>The amount of earth on the wheel is 0 to 1.</summary>
    public void DoMud(float angularSpeed, float amount)
    {
        float share = ShareOf(angularSpeed);
        mud.Throw(MostMud * share * Math.Min(amount, 1), float.Lerp(minForce, maxForce, share));
    }

    /// <summary>How dry the ground is: 0 to 1.</summary>
    public void DoDust(float angularSpeed, float dryness)
    {
        float share = ShareOf(angularSpeed);
        dust.Throw(MostDust * share * dryness, float.Lerp(minForce, maxForce, share) * 0.5f);
    }

    public void NotGrounded()
    {
        mud.Throw(0, 0);
        dust.Throw(0, 0);
    }

    /// <summary>Earth flies backwards and up, the higher the faster the wheel turns.</summary>
    public void UpdateAction(float angularSpeed)
    {
        float tilt = -maxAngle * ShareOf(angularSpeed);
        Transform.LocalRotation = angularSpeed > 0 ? Turn.Euler(tilt, 180, 0) : Turn.Euler(tilt, 0, 0);
    }

    /// <summary>Effects are borrowed while the machine is in use.</summary>
    public void MachineStateChange(KrMachineState lastState, KrMachineState newState)
    {
        if ((newState & KrMachineState.Active) != 0)
        {
            mud.Take(Transform);
            dust.Take(Transform);
        }
        else GiveBack();
    }

    public void GiveBack()
    {
        mud.GiveBack();
        dust.GiveBack();
    }

    private float ShareOf(float angularSpeed) => KrMath.InverseLerp(0.001f, maxAngularVelocity, MathF.Abs(angularSpeed));
}
