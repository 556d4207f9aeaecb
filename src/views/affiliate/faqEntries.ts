import { portalUrl } from '@/helpers/portalUrl'
import { settings } from '@/settings'

/** Paragraphs or the items of a list, by their message keys. A link follows the last of them. */
interface Block {
  kind: 'paragraphs' | 'list'
  texts: string[]
  link?: { text: string; href: string }
}

const list = (...texts: string[]): Block => ({ kind: 'list', texts })
const paragraphs = (...texts: string[]): Block => ({ kind: 'paragraphs', texts })
const portalPage = (choice: string) => portalUrl('index.php', { choice }, { session: false })

export const faqEntries: { question: string; answer: Block[] }[] = [
  { question: 'affiliate.faqPage.q1', answer: [list('affiliate.faqPage.a1')] },
  { question: 'affiliate.faqPage.q2', answer: [list('affiliate.faqPage.a2')] },
  {
    question: 'affiliate.faqPage.q3',
    answer: [list('affiliate.faqPage.a3_step1', 'affiliate.faqPage.a3_step2', 'affiliate.faqPage.a3_step3')],
  },
  {
    question: 'affiliate.faqPage.q4',
    answer: [list('affiliate.faqPage.a4_step1', 'affiliate.faqPage.a4_step2', 'affiliate.faqPage.a4_step3', 'affiliate.faqPage.a4_step4')],
  },
  {
    question: 'affiliate.faqPage.q5',
    answer: [list('affiliate.faqPage.a5_step1', 'affiliate.faqPage.a5_step2', 'affiliate.faqPage.a5_step3', 'affiliate.faqPage.a5_step4')],
  },
  {
    question: 'affiliate.faqPage.q6',
    answer: [list('affiliate.faqPage.a6_line1', 'affiliate.faqPage.a6_line2', 'affiliate.faqPage.a6_line3', 'affiliate.faqPage.a6_line4')],
  },
  { question: 'affiliate.faqPage.q7', answer: [list('affiliate.faqPage.a7_line1', 'affiliate.faqPage.a7_line2')] },
  { question: 'affiliate.faqPage.q8', answer: [list('affiliate.faqPage.a8_line1', 'affiliate.faqPage.a8_line2')] },
  { question: 'affiliate.faqPage.q9', answer: [list('affiliate.faqPage.a9')] },
  { question: 'affiliate.faqPage.q10', answer: [list('affiliate.faqPage.a10')] },
  {
    question: 'affiliate.faqPage.q11',
    answer: [
      paragraphs('affiliate.faqPage.a11_intro', 'affiliate.faqPage.a11_reasons'),
      list('affiliate.faqPage.a11_reason1', 'affiliate.faqPage.a11_reason2', 'affiliate.faqPage.a11_reason3'),
      {
        ...paragraphs('affiliate.faqPage.a11_policy', 'affiliate.faqPage.a11_reviewTos'),
        link: { text: 'affiliate.termsOfService', href: portalPage('none.affiliate_tos') },
      },
    ],
  },
  {
    question: 'affiliate.faqPage.q12',
    answer: [{
      ...list('affiliate.faqPage.a12_line1', 'affiliate.faqPage.a12_line2', 'affiliate.faqPage.a12_line3'),
      link: { text: 'affiliate.faqPage.a12_clickHere', href: `${settings.publicSite}/webhosting/reseller-hosting.html` },
    }],
  },
  {
    question: 'affiliate.faqPage.q13',
    answer: [{
      ...list('affiliate.faqPage.a13'),
      link: { text: 'affiliate.faqPage.a13_clickHere', href: portalPage('none.affiliate_payment_setup') },
    }],
  },
]
