/*
 * Maps one logical name to a key, a pair of keys or a gamepad axis and answers for it as axis and
 * as button. After Init, UpdateInput has to run once a frame: it stores the value or the button
 * state that the getters then read. Plain buttons need no update, since their getters ask Buttons
 * directly. GetJSON and GetFromJSON carry the mapping, but not the momentary state.
 */
using Kr.JSON;

namespace Kr;

public sealed partial class KrControllerInputBehaviour
{
    /// <summary>Where on the gamepad one logical name is read, and how.</summary>
    public sealed class ItemConfiguration
    {
        /// <summary>
        /// Saved as numbers in JSON, so the values must not change.
        /// </summary>
        public enum InputType { Button = 0, Axis = 1, ButtonAsAxis = 2, AxisAsButton = 3 }

        public enum ButtonState { Pressed = 0, JustPressed = 1, Released = 2, JustReleased = 3 }

        /// <summary>An axis pushed further counts as a pressed button.</summary>
        private const float PressedAxis = 0.65f;

        public string name = "";
        public InputType type;
        public ConfigData config;
        public KeyCode positive, negative;

        /// <summary>-1 for none. The second axis counts against the first.</summary>
        public int joystickNum = -1, joystickAxis = -1, joystickAxisSecond = -1;

        private ButtonState buttonState = ButtonState.Released;
        private float value;

        [Unused] public float DebugValue => value;

        [Unused] public string DebugButtonState => buttonState.ToString();

        /// <summary>Makes the item ready for its table.</summary>
        public void Init()
        {
            value = 0;
            buttonState = ButtonState.Released;
            // Pads count from 1 up to and including MostPads, axes from 0 up to but not including
            // AxisCount. A bad pair is only logged and stays as it is; -1 in either field means
            // not set and isn't logged.
            bool isThere = joystickNum is >= 1 and <= Gamepads.MostPads && joystickAxis is >= 0 and < Gamepads.AxisCount;
            if (joystickNum != -1 && joystickAxis != -1 && !isThere)
                Log.Info($"No gamepad has the axis Joystick_{joystickNum}_Axis_{joystickAxis}.");
            // A sensivity of 0 marks a configuration that was never filled in, as with key items
            // loaded from JSON. The whole configuration is replaced, not just this number.
            if (config.sensivity == 0) config = ConfigData.Default;
        }

        public void UpdateInput(float deltaTime)
        {
            if (type == InputType.Axis) UpdateAxis();
            else if (type == InputType.ButtonAsAxis) UpdateButtonAsAxis(deltaTime);
            else if (type == InputType.AxisAsButton) UpdateAxisAsButton();
        }

        /// <summary>First axis minus second; inverted, second minus first.</summary>
        private float RawAxis()
        {
            float raw = Gamepads.Axis(joystickNum, joystickAxis);
            if (joystickAxisSecond != -1) raw -= Gamepads.Axis(joystickNum, joystickAxisSecond);
            // Inverting comes after the subtraction, so it turns the difference round: 0.2 and 0.9
            // give -0.7, or 0.7 when inverted.
            return config.invert ? -raw : raw;
        }

        public void UpdateAxis()
        {
            float raw = RawAxis(), old = value;
            // The dead zone is tested on the raw reading, and what passes isn't rescaled. With 0.2
            // and a sensivity of 1, a reading of 0.19 gives 0 and 0.2 gives 0.2; with a sensivity
            // of 2, 0.6 is cut to 1.
            value = MathF.Abs(raw) < config.deadZone ? 0 : Math.Clamp(raw * config.sensivity, -1, 1);
            UpdateState(value != 0, old != 0);
        }

        /// <summary>
        /// The last value goes in again, so the result moves on from it with deltaTime. The button
        /// state isn't touched; the button getters ask the keys or the value instead.
        /// </summary>
        public void UpdateButtonAsAxis(float deltaTime) =>
            value = KrKeyboardInputBehaviour.KeyboardConfiguration.FollowKeys(value, Buttons.IsHeld(positive), Buttons.IsHeld(negative),
                config.sensivity, config.gravity, config.snap, deltaTime);

        /// <summary>
        /// Only the positive direction counts: a reading of -0.8 presses nothing unless invert
        /// makes it 0.8, which is above 0.65.
        /// </summary>
        public void UpdateAxisAsButton() =>
            UpdateState(RawAxis() > PressedAxis, buttonState is ButtonState.Pressed or ButtonState.JustPressed);

        /// <summary>
        /// Over the frames of one push the state runs JustPressed, Pressed, JustReleased, Released.
        /// Each of the two Just states lasts one update, so a second update in the same frame would
        /// swallow it.
        /// </summary>
        private void UpdateState(bool isPressed, bool wasPressed)
        {
            if (isPressed) buttonState = wasPressed ? ButtonState.Pressed : ButtonState.JustPressed;
            else buttonState = wasPressed ? ButtonState.JustReleased : ButtonState.Released;
        }

        public float GetAxis() => type switch
        {
            InputType.Button => Buttons.IsHeld(positive) ? 1 : 0,
            InputType.Axis or InputType.ButtonAsAxis => value,
            InputType.AxisAsButton => buttonState is ButtonState.Pressed or ButtonState.JustPressed ? 1 : 0,
            _ => 0,
        };

        public bool GetButton() => type switch
        {
            InputType.Button => Buttons.IsHeld(positive),
            InputType.Axis or InputType.ButtonAsAxis => MathF.Abs(value) > config.deadZone,
            InputType.AxisAsButton => buttonState == ButtonState.Pressed,
            _ => false,
        };

        public bool GetButtonDown() => type switch
        {
            InputType.Button => Buttons.WentDown(positive),
            InputType.Axis or InputType.AxisAsButton => buttonState == ButtonState.JustPressed,
            InputType.ButtonAsAxis => Buttons.WentDown(positive) || Buttons.WentDown(negative),
            _ => false,
        };

        public bool GetButtonUp() => type switch
        {
            InputType.Button => Buttons.WentUp(positive),
            InputType.Axis or InputType.AxisAsButton => buttonState == ButtonState.JustReleased,
            InputType.ButtonAsAxis => Buttons.WentUp(positive) || Buttons.WentUp(negative),
            _ => false,
        };

        public JSONObject GetJSON()
        {
            var json = new JSONObject();
            json.Add("name", name);
            json.Add("type", (int)type);
            // Key items leave these entries out; when read back they keep -1 for the stick, and
            // Init gives them the default configuration.
            if (type is InputType.Axis or InputType.AxisAsButton)
            {
                json.Add("config", config.GetJSON());
                json.Add("joystickNum", joystickNum);
                json.Add("joystickAxis", joystickAxis);
                if (joystickAxisSecond != -1) json.Add("joystickAxisSecond", joystickAxisSecond);
            }
            json.Add("positive", (int)positive);
            json.Add("negative", (int)negative);
            return json;
        }

        public static ItemConfiguration GetFromJSON(JSONObject json, bool init)
        {
            var item = new ItemConfiguration
            {
                name = json["name"].AsString() ?? throw new FormatException("An item of the mapping has no name."),
                type = (InputType)json["type"].AsInt(),
                positive = (KeyCode)json["positive"].AsInt(),
                negative = (KeyCode)json["negative"].AsInt(),
            };
            // The presence of config decides whether the stick numbers are read at all, so the two
            // have to be written together.
            if (json.ContainsKey("config"))
            {
                item.config = ConfigData.GetFromJSON((JSONObject)json["config"]);
                item.joystickNum = json["joystickNum"].AsInt();
                item.joystickAxis = json["joystickAxis"].AsInt();
                if (json.ContainsKey("joystickAxisSecond")) item.joystickAxisSecond = json["joystickAxisSecond"].AsInt();
            }
            // Without init the item stays as read, and its sensivity may still be 0; Init must
            // then be called before use.
            if (init) item.Init();
            return item;
        }
    }
}
