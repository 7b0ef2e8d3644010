namespace Vellumbra.Shop;

internal sealed class MerchantSample : ScreenSample<MerchantPopup>
{
    protected override void Open(MerchantPopup screen) => screen.Show(() => { }, () => { });
}
