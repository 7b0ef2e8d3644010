namespace Vellumbra.UI;

public partial class UIUpdater
{
    /// <summary>Does the view follow the heroes?</summary>
    public Toggle? FollowCameraToggle { get; set; }

    public void SetFollowCam(bool state)
    {
        if (FollowCameraToggle != null)
        {
            FollowCameraToggle.Value = state;
        }
    }
}
