namespace Kr;

/// <summary>The way in which the player holds the device. A desktop's is LandscapeLeft.</summary>
public enum DeviceOrientation
{
    Unknown = 0, Portrait = 1, PortraitUpsideDown = 2, LandscapeLeft = 3, LandscapeRight = 4, FaceUp = 5, FaceDown = 6,
}
