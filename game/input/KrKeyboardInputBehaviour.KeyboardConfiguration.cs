namespace Kr;

public sealed partial class KrKeyboardInputBehaviour
{
    /// <summary>The keys that answer one logical name, and how fast its value follows them.</summary>
    public sealed class KeyboardConfiguration(string name)
    {
        [Unused] public readonly string name = name;
        public KeyCode positive, positiveAlt, negative, negativeAlt;

        /// <summary>Change per second while a key is held, and on the way back to 0.</summary>
        public float sensivity = 3, gravity = 3;

        /// <summary>A change of direction begins at 0 instead of going all the way back.</summary>
        public bool snap;

        private float value;

        [Unused]
        public void ChangeSettings(float sensivity, float gravity, bool snap)
        {
            this.sensivity = sensivity;
            this.gravity = gravity;
            this.snap = snap;
        }

        public float GetAxis() => value;

        public bool GetButton() => GetButtonPositive() || GetButtonNegative();

        public bool GetButtonPositive() => KrKeys.IsHeld(positive) || KrKeys.IsHeld(positiveAlt);

        public bool GetButtonNegative() => KrKeys.IsHeld(negative) || KrKeys.IsHeld(negativeAlt);

        public bool GetButtonDown() =>
            KrKeys.WentDown(positive) || KrKeys.WentDown(negative) || KrKeys.WentDown(positiveAlt) || KrKeys.WentDown(negativeAlt);

        public bool GetButtonUp() =>
            KrKeys.WentUp(positive) || KrKeys.WentUp(negative) || KrKeys.WentUp(positiveAlt) || KrKeys.WentUp(negativeAlt);

        /// <summary>With keys of both directions held, the positive one wins.</summary>
        public void UpdateInput(float deltaTime) =>
            value = FollowKeys(value, GetButtonPositive(), GetButtonNegative(), sensivity, gravity, snap, deltaTime);

        /// <summary>An axis made of two keys.</summary>
        internal static float FollowKeys(float value, bool isPositive, bool isNegative, float sensivity, float gravity, bool snap,
            float deltaTime)
        {
            if (isPositive) return MathF.Min((snap && value < 0 ? 0 : value) + sensivity * deltaTime, VALUE_POSITIVE);
            if (isNegative) return MathF.Max((snap && value > 0 ? 0 : value) - sensivity * deltaTime, VALUE_NEGATIVE);
            return value < 0 ? MathF.Min(value + gravity * deltaTime, 0) : MathF.Max(value - gravity * deltaTime, 0);
        }
    }
}
