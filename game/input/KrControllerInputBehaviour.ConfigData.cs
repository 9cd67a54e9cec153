/*
 * Holds the tuning of one mapped input and writes it to JSON and back under the same five keys,
 * which must stay alike in both methods for saved mappings to load.
 */
using Kr.JSON;

namespace Kr;

public sealed partial class KrControllerInputBehaviour
{
    /// <summary>How a raw reading becomes a value.</summary>
    public readonly record struct ConfigData(float gravity, float sensivity, float deadZone, bool snap, bool invert)
    {
        public static ConfigData Default => new(4, 1, 0.2f, false, false);

        public JSONObject GetJSON()
        {
            var json = new JSONObject();
            json.Add("gravity", gravity);
            json.Add("sensivity", sensivity);
            json.Add("deadZone", deadZone);
            json.Add("snap", snap);
            json.Add("invert", invert);
            return json;
        }

        public static ConfigData GetFromJSON(JSONObject json)
        {
            var config = new ConfigData(json["gravity"].AsFloat(), json["sensivity"].AsFloat(), json["deadZone"].AsFloat(),
                json["snap"].AsBool(), json["invert"].AsBool());
            // The sum tests three numbers at once: a single NaN or infinity makes it non-finite.
            // Such a value would otherwise spread into each reading, so loading fails with an
            // exception instead.
            return float.IsFinite(config.gravity + config.sensivity + config.deadZone) ? config
                : throw new FormatException($"Not a usable configuration: {config}");
        }

        public override string ToString() =>
            $"Gravity: {gravity} | Sensivity: {sensivity} | DeadZone: {deadZone} | Snap: {snap} | Invert: {invert}";
    }
}
