#include "hollix_sdk/HolliXClass/config/HollixLanguage.h"

#include "engine/stage/Application.h"

namespace {

struct Texts {
    const char *sentence, *link, *button;
};

constexpr Texts English = {"To continue, you need to confirm that you have read and agree to our Privacy Policy",
                           "Privacy Policy", "Accept"};

/// By the engine's number of the language.
// clang-format off
constexpr Texts ByLanguage[] = {
    English,
    {"要继续游戏，您需要确认您已经阅读并且同意我们的《隐私政策》",
     "隐私政策", "接受"},
    {"Pour continuer, vous devez confirmer que vous avez lu et accepté notre Politique de confidentialité",
     "Politique de confidentialité", "Acceptez"},
    {"Per continuare, è necessario confermare di aver letto e accettato la nostra Informativa sulla privacy",
     "Informativa sulla privacy", "accettare"},
    {"Um fortzufahren, müssen Sie bestätigen, dass Sie unsere Datenschutzrichtlinie gelesen haben und ihr zustimmen",
     "Datenschutz-Bestimmungen", "Akzeptieren"},
    {"Para continuar, debe confirmar que ha leído y acepta nuestra Política de privacidad",
     "Política de privacidad", "Aceptar"},
    English,  // for Dutch
    {"Чтобы продолжить, вам необходимо подтвердить, что вы прочитали и согласны с нашей Политикой конфиденциальности",
     "политика конфиденциальности", "принимать"},
    {"계속하려면 개인 정보 보호 정책을 읽고 동의했는지 확인해야합니다.",
     "개인 정보 보호 정책", "동의"},
    {"続行するには、あなたが私たちのプライバシーポリシーを読み、同意したことを確認する必要があります",
     "プライバシーポリシー", "同意する"},
    {"A folytatáshoz meg kell erősítenie, hogy elolvastad és elfogadtad az adatvédelmi irányelveinket",
     "Adatvédelmi irányelvek", "elfogad"},
    {"Para continuar, você precisa confirmar que leu e concorda com nossa Política de Privacidade",
     "Política de Privacidade", "Aceitar"},
    {"للمتابعة ، تحتاج إلى تأكيد أنك قد قرأت سياسة الخصوصية الخاصة بنا وتوافق عليها",
     "سياسة الخصوصية", "قبول"},
    English,  // for Norwegian
    {"Aby kontynuować, musisz potwierdzić, że przeczytałeś i akceptujesz naszą Politykę prywatności",
     "Polityka prywatności", "Akceptuj"},
    {"Devam etmek için Gizlilik Politikamızı okuduğunuzu ve kabul ettiğinizi onaylamanız gerekir",
     "Gizlilik Politikası", "Kabul etmek"},
    {"Щоб продовжити, потрібно підтвердити, що прочитали та погоджуєтеся з нашою Політикою конфіденційності",
     "Політика конфіденційності", "Прийміть"},
    {"Pentru a continua, trebuie să confirmați că ați citit și sunteți de acord cu Politica de confidențialitate",
     "Politica de confidentialitate", "Accept"},
    {"За да продължите, трябва да потвърдите, че сте прочели и приемете нашата Декларация за поверителност",
     "Правила за поверителност", "приемам"},
    {"หากต้องการดำเนินการต่อคุณต้องยืนยันว่าคุณได้อ่านและยอมรับนโยบายส่วนบุคคลของเราแล้ว",
     "นโยบายส่วนบุคคล", "ยอมรับ"},
    {"जारी रखने के लिए, आपको यह पुष्टि करने की आवश्यकता है कि आपने हमारी गोपनीयता नीति को पढ़ लिया है और उससे सहमत हूं",
     "गोपनीयता नीति", "स्वीकार करना"},
    {"Untuk meneruskan, anda perlu mengesahkan bahawa anda telah membaca dan bersetuju dengan Dasar Privasi kami",
     "Dasar Privasi", "Terima"},
    {"Untuk melanjutkan, Anda perlu mengonfirmasi bahwa Anda telah membaca dan menyetujui Kebijakan Privasi kami",
     "Kebijakan Privasi", "Terima"},
    {"Để tiếp tục, bạn cần xác nhận rằng bạn đã đọc và đồng ý với Chính sách bảo mật của chúng tôi",
     "Chính sách bảo mật", "Chấp nhận"},
    {"Upang magpatuloy, kailangan mong kumpirmahin na iyong nabasa at sumang-ayon sa aming Patakaran sa Pagkapribado",
     "Patakaran sa Pagkapribado", "Tanggapin"},
};
// clang-format on

}  // namespace

std::string HollixLanguage::_privacyDes = English.sentence;
std::string HollixLanguage::_privacyLink = English.link;
std::string HollixLanguage::_privacyButton = English.button;

HollixLanguage* HollixLanguage::getInstance() {
    static HollixLanguage language;
    return &language;
}

void HollixLanguage::init() {
    const auto number = size_t(engine::Application::getCurrentLanguage());
    const Texts& texts = number < std::size(ByLanguage) ? ByLanguage[number] : English;
    _privacyDes = texts.sentence;
    _privacyLink = texts.link;
    _privacyButton = texts.button;
}
