using Kr;
using Kr.Engine;

/// <summary>Moves an object to and fro along a line, by keys or by itself, for trying how machines behave on it.</summary>
[Unused]
public sealed class MovableObject : Component, IPhysicsStepHook
{
    public enum AutoMovement { None = 0, Sine = 1, Triangle = 2 }

    /// <summary>Metres along <see cref="direction"/>, by the keys.</summary>
    public float position;
    public float min = -0.25f, max = 0.25f;
    public Vector3 direction = Vector3.UnitY;

    /// <summary>Metres a second while a key is held.</summary>
    public float rate = 0.2f;
    public AutoMovement autoMode;

    /// <summary>From one end to the other.</summary>
    public float autoAmplitude = 0.2f;

    /// <summary>Times a second.</summary>
    public float autoFrequency = 1;
    public KeyCode keyIncrement = KeyCode.KeypadPlus, keyDecrement = KeyCode.KeypadMinus;

    private Body? m_rb;
    private Vector3 m_basePos;
    private float m_offset;

    protected override void OnEnable()
    {
        m_rb = Get<Body>();
        m_basePos = Transform.Position;
        m_offset = 0;
    }

    protected override void OnDisable() => Transform.Position = m_basePos;

    void IPhysicsStepHook.OnPhysicsStep()
    {
        if (Buttons.IsHeld(keyIncrement)) position += rate * Clock.Step;
        if (Buttons.IsHeld(keyDecrement)) position -= rate * Clock.Step;
        m_offset = AutoOffset((float)Clock.Now);
        position = Math.Clamp(position, min, max);
        Vector3 target = m_basePos + direction * (position + m_offset);
        if (m_rb) m_rb.MoveTo(target, m_rb.Rotation);
        else Transform.Position = target;
    }

    private float AutoOffset(float time) => autoMode switch
    {
        AutoMovement.Sine => MathF.Sin(MathF.Tau * autoFrequency * time) * autoAmplitude / 2,
        AutoMovement.Triangle => PingPong(time * autoAmplitude * 2 * autoFrequency, autoAmplitude) - autoAmplitude / 2,
        _ => 0,
    };

    private static float PingPong(float value, float length)
    {
        if (length <= 0) return 0;
        float round = value % (2 * length);
        return round <= length ? round : 2 * length - round;
    }
}
