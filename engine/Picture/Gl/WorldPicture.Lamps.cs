/*
 * Writes the chosen lamps into the frame block and draws shadow maps for some of them. FillLamps
 * must run after FillLight: it reads the exposure in Fog.W, and FillLight would overwrite the
 * reach put into PaintedLamps.W. LampList gives the lamps nearest first, and the arrays in the
 * block keep that order.
 */
using System.Numerics;

namespace Kr.Engine;

public sealed unsafe partial class WorldPicture
{
    private readonly LampList lamps = new();

    private void FillLamps(ref FrameBlock frame, in View look)
    {
        lamps.Choose(look, look.Camera!.SeesNoon ? 0 : Math.Clamp(PictureSettings.Lamps, 0, FrameBlock.MostLamps));
        frame.Count.X = lamps.Count;
        frame.PaintedLamps.W = lamps.Reach;
        // Lamps seen directly glow as strongly as the eye is open.
        frame.Count.Y = 60 / MathF.Max(1, frame.Fog.W / 0.17f);
        int shadowed = 0;
        int mostShadowed = PictureSettings.ShaderDetail > 1 && look.Camera!.ShowsShadows ? PictureSettings.LampShadows : 0;
        for (int i = 0; i < lamps.Count; i++)
        {
            Lamp lamp = lamps[i];
            Vector3 at = lamp.Transform.Position, direction = lamp.Transform.Forward;
            int layer = 0;
            // As the nearest come first, they get the few maps; the others keep layer 0.
            if (lamp.ThrowsShadows && shadowed < mostShadowed && lamp.Cone < 90)
            {
                layer = FrameBlock.LampMaps + shadowed++;
                shadows.Aim(layer, at, direction, lamp.Cone, lamp.Range);
                DrawMap(layer, look, lamp.Range / 4);
                frame.ShadowView[layer] = shadows[layer];
            }
            // Lamps near the edge of the choice fade: with the first one left out at 40, a lamp at
            // 37 gets (40 - 37) / 6 = 0.5.
            Vector3 light = new Vector3(lamp.Color.R, lamp.Color.G, lamp.Color.B) * (lamp.Strength * lamps.StrengthOf(i));
            frame.LampAt[i] = new(at, lamp.Range);
            frame.LampDirection[i] = new(direction, MathF.Cos(lamp.Cone * MathF.PI / 180));
            frame.LampLight[i] = new(light, layer);
        }
    }
}
